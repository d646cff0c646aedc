// Puppet: a figure made of sprites. Its bones are the objects below it. Animation clips move the bones, and skins change their sprites.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Layers.h"

namespace engine {

struct PuppetSkin {
    std::string name;
    OrderedMap<std::string, AssetRef<Sprite>> slots;  ///< by the path of a bone
    FIELDS(name, slots)
};

/// A bone that turns towards the place at which `Puppet::HoldBone` holds another one. `share` is 1 for the whole angle; 0 leaves the bone upright.
struct PuppetGaze {
    std::string bone;
    float share = 1;
    FIELDS(bone, share)
};

class Puppet final : public Component {
public:
    std::vector<PuppetSkin> skins;
    std::vector<PuppetGaze> gazes;

    /// False for an unknown name.
    bool SetSkin(std::string_view name);
    /// Brings back the sprites that the template has set.
    void ResetSlots();
    /// -1 mirrors the figure, 1 shows it as it was drawn.
    void SetScaleX(float side);

    /// Holds one bone at a place in the world, even if an animation moves it.
    void HoldBone(std::string_view path, Vector3 worldPosition);
    void ReleaseBone() { heldBone_ = nullptr; }

    void OnCreated() override;
    void OnLateFrame() override;

    FIELDS(skins, gazes)

private:
    struct Slot {
        Ref<class SpriteRenderer> renderer;
        AssetRef<Sprite> sprite;
    };
    std::vector<Slot> slots_;
    Ref<Object> heldBone_;
    Vector3 heldAt_;
};

}  // namespace engine
