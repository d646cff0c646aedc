#include "engine/animation/ClipCheck.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/base/Log.h"
#include "engine/canvas/RectTransform.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/ContentCheck.h"
#include "engine/scene/Object.h"

namespace engine {

namespace {

/// Finds the object that a track or a call is for. Null if the player has no such object, or if that lacks the component or the field. An empty
/// `field` isn't checked.
const Object* PartOf(const Object& player, const std::string& path, const std::string& component, std::string_view field) {
    const Object* part = path.empty() ? &player : player.FindChild(path);
    if (!part || component == "Object") return part;
    field = field.substr(0, field.find_first_of(".["));
    if (component == "Transform") {
        constexpr std::string_view ANIMATED[] = {"", "position", "angle", "scale", "size"};
        return std::ranges::count(ANIMATED, field) > 0 ? part : nullptr;
    }
    bool isThere = std::ranges::any_of(part->Components(), [&](const Component* one) {
        return one->Class().name == component && (field.empty() || field == "material" || one->Class().fields()->Find(field));
    });
    return isThere ? part : nullptr;
}

void CheckWay(const AnimationTrack& track, const Object& part, const std::string& place) {
    constexpr float FARTHEST = 40, LEAST = 2;  // cells; pixels
    if (track.component != "Transform" || !track.field.starts_with("position") || track.keys.empty()) return;
    auto [low, high] = std::ranges::minmax(track.keys, {}, &CurveKey::value);
    float way = high.value - low.value, distance = std::max(std::abs(low.value), std::abs(high.value));
    bool isOnCanvas = dynamic_cast<const RectTransform*>(&part.GetTransform()) != nullptr;
    if (!isOnCanvas && distance > FARTHEST)
        LogError("{}: moves {} {} cells away, far off the screen. Off a canvas, positions are in cells, not in pixels", place, part.Path(), distance);
    if (isOnCanvas && way > 0 && way < LEAST)
        LogError("{}: moves {} by only {} pixels, which nobody can see. On a canvas, positions are in pixels, not in cells", place, part.Path(), way);
}

AT_START = RegisterContentCheck("clips", [] {
    std::map<const AnimationClip*, std::vector<const Object*>> players;
    auto note = [&players](const auto& states, const Object& player) {
        for (const auto& state : states)
            if (state.clip) players[state.clip.Get()].push_back(&player);
    };
    ForEachTemplate([&](const Object& tree, const std::string& file) {
        for (ClipPlayer* player : tree.GetAllInChildren<ClipPlayer>(Inactive::Included)) {
            note(player->clips, player->GetObject());
            if (!player->startClip.empty() && !player->Find(player->startClip))
                LogError("{}: {}: ClipPlayer.startClip: \"clips\" has no clip \"{}\"", file, player->GetObject().Path(), player->startClip);
        }
        for (const Animator* animator : tree.GetAllInChildren<Animator>(Inactive::Included))
            if (animator->graph) note(animator->graph->states, animator->GetObject());
    });
    for (const auto& [clip, all] : players) CheckClip(*clip, all);
});

}  // namespace

void CheckClip(const AnimationClip& clip, const std::vector<const Object*>& players) {
    auto partsOf = [&](const std::string& place, const std::string& path, const std::string& component, const std::string& field) {
        std::vector<const Object*> parts;
        for (const Object* player : players)
            if (const Object* part = PartOf(*player, path, component, field)) parts.push_back(part);
        if (parts.empty())
            LogError("{}: no object that plays this clip has {}{}{}{}", place, component, field.empty() ? "" : ".", field,
                     path.empty() ? "" : " in its child \"" + path + "\"");
        return parts;
    };
    const std::string file = "animations/" + clip.Path();
    for (size_t i = 0; i < clip.tracks.size(); ++i) {
        const AnimationTrack& track = clip.tracks[i];
        std::string place = fmt::format("{}: tracks[{}]", file, i);
        for (const Object* part : partsOf(place, track.object, track.component, track.field)) CheckWay(track, *part, place);
    }
    for (size_t i = 0; i < clip.calls.size(); ++i) {
        const AnimationCall& call = clip.calls[i];
        std::string place = fmt::format("{}: calls[{}]", file, i);
        if (partsOf(place, call.object, call.component, "").empty()) continue;
        const ComponentClass* called = FindComponentClass(call.component);
        if (!called || std::ranges::count(called->operations, call.operation, &ComponentOperation::name) == 0)
            LogError("{}: {} has no operation \"{}\"", place, call.component, call.operation);
    }
}

}  // namespace engine
