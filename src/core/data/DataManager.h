// Where the game finds what its designers set: one asset of each kind, "Data/<type>", and the modifiers of the current run.
// Who reads a table includes its header: a change of one compiles only those anew.
#pragma once

#include <memory>

namespace Vantorel {

struct BallTable;
struct BrickTable;
struct ElementTable;
struct GlobalConfig;
struct GlobalGroup;
struct GuideConfig;
struct PriceConfig;
struct PropsConfig;
struct ResourceConfig;

class DataManager {
public:
    static const BrickTable& brickTable();
    static const BallTable& ballTable();
    static const ElementTable& elementTable();
    static const GlobalConfig& global();
    static const PropsConfig& props();
    static const ResourceConfig& resource();
    static const GuideConfig& guide();
    static const PriceConfig& price();
    /// At the start, so that a broken asset is named before anything needs it.
    static void LoadAll();

    /// The last run's modifiers, which menus read after the battle too; null before the first one.
    inline static std::shared_ptr<GlobalGroup> buffRT;
};

}  // namespace Vantorel
