// Puppet: a figure made of sprites. The descendants of its object are its bones. Animation clips move the bones, and skins change their sprites.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Layers.h"

namespace engine {

/// A set of sprites that replaces those of some bones.
struct PuppetSkin {
    std::string name;
    OrderedMap<std::string, AssetRef<Sprite>> slots;  ///< the sprites, by the path of the bone that shows them
    FIELDS(name, slots)
};

/// A bone, such as a head, that turns towards the place where `Puppet::HoldBone` holds another bone. With `share` 1 it points exactly there, with 0
/// it stays upright, and with 0.5 it turns half as far.
struct PuppetGaze {
    std::string bone;
    float share = 1;
    FIELDS(bone, share)
};

class Puppet final : public Component {
public:
    std::vector<PuppetSkin> skins;
    std::vector<PuppetGaze> gazes;

    /// Shows the sprites of this skin. Returns false, with a warning, if there is no skin with this name.
    bool SetSkin(std::string_view name);
    /// Undoes `SetSkin`: all bones show the sprites of the template again.
    void ResetSlots();
    /// Mirrors the figure horizontally if `side` is negative, and shows it as it was drawn if `side` is positive.
    void SetScaleX(float side);

    /// Holds one bone at a position in the world until `ReleaseBone`, even if an animation moves it. Releases the bone that was held before.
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
