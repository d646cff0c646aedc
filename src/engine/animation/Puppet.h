// A figure of sprites on bones. The bones are the objects below it; animations move them, skins dress them.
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

/// A bone that turns towards the held one, by a share of the way. Upright is where it looks by itself.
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
    /// The sprites that the template gave.
    void ResetSlots();
    /// 1, or -1 for the mirrored figure.
    void SetScaleX(float side);

    /// Holds one bone at a place in the world, whatever the animation says.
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
