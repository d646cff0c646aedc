// Access to the designers' settings: one asset for each type, "Data/<type>"; and to the modifiers of the current run.
// The types are only declared here. To read one, include its own header: so a change of a type recompiles only the code that uses it.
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
    /// Loads all assets. Called at the start, so that errors in them are logged then and not in the middle of the game.
    static void LoadAll();

    /// The modifiers of the current battle, such as attack and health. They stay after the battle, because menus also read them; null before the
    /// first battle.
    inline static std::shared_ptr<GlobalGroup> buffRT;
};

}  // namespace Vantorel
