// Puppet: a figure made of sprites. The descendants of its object are its bones. Animation clips move the bones, and skins change their sprites.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Layers.h"

namespace engine {

/// A named set of sprites for some of the bones.
struct PuppetSkin {
    std::string name;
    OrderedMap<std::string, AssetRef<Sprite>> slots;  ///< the path of each bone, and the sprite that the bone shows
    FIELDS(name, slots)
};

/// A bone, such as a head, that turns towards the position that was given to `Puppet::HoldBone`.
struct PuppetGaze {
    std::string bone;
    float share = 1;  ///< how far the bone turns: 1 points exactly at the position, 0.5 turns half as far, 0 stays upright
    FIELDS(bone, share)
};

class Puppet final : public Component {
public:
    std::vector<PuppetSkin> skins;
    std::vector<PuppetGaze> gazes;

    /// Shows the sprites of this skin. Bones that the skin doesn't list keep their current sprites; to reset them, call `ResetSlots` first. Returns
    /// false, with a warning, if there is no skin with this name.
    bool SetSkin(std::string_view name);
    /// Undoes `SetSkin`: all bones show the sprites of the template again.
    void ResetSlots();
    /// Mirrors the figure horizontally if `side` is negative, and shows it as it was drawn if `side` is positive.
    void SetScaleX(float side);

    /// Keeps one bone at a position in the world until `ReleaseBone`, even if an animation moves it, and turns the bones in `gazes` towards that
    /// position. Releases the bone that was held before.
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
