// Access to the designers' settings and to the modifiers of the current battle. The settings of each type are in the asset "Data/<type>".
//
// The types are only declared here, so that a change of one type recompiles little. To read settings, also include the header of their type.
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
    /// Loads all settings that this class returns. Called when the game starts, so that errors in them are logged then, and not during a battle.
    static void LoadAll();

    /// The modifiers of the current battle, such as attack and health. They stay after the battle. Null before the first battle.
    inline static std::shared_ptr<GlobalGroup> buffRT;
};

}  // namespace Vantorel
