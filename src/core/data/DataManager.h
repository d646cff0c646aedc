// Access to the designers' settings, which are in one asset for each type, "Data/<type>"; and to the modifiers of the current battle.
// The types are only declared here. To read the settings, include the header of their type. So a change of a type recompiles only code that uses it.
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
    /// Loads all designers' settings. Called when the game starts, so that errors in them are logged then, and not during a battle.
    static void LoadAll();

    /// The modifiers of the current battle, such as attack and health. Outside of battles those of the last battle; null before the first one.
    inline static std::shared_ptr<GlobalGroup> buffRT;
};

}  // namespace Vantorel
