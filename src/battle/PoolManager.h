// Pools of balls, bricks and effects, one for each template. They are filled in advance, by at most one copy in a frame and only while the frame rate
// is high, and they grow when they run empty.
//
// The pools belong to the battle scene, because their objects live in its physics.
#pragma once

#include <map>
#include <memory>
#include <set>
#include <vector>

#include "core/GameTypes.h"
#include "core/Singleton.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Template.h"

namespace Vantorel {

/// Asset that lists how many copies of each template are made in advance.
struct ObjPoolSelfSetting : engine::DataAsset {
    struct Planned {
        engine::AssetRef<engine::Template> prefab;
        int count = 0;
        FIELDS(prefab, count)
    };
    std::vector<Planned> poolCnt;
    std::vector<Planned> damageNumberCnt;  ///< how many damage numbers are made in advance; they have pools of their own, in `FloatingNumber`
    FIELDS(poolCnt, damageNumberCnt)
};

class ObjPool {
public:
    ObjPool(const engine::Template& source, engine::Object& home) : template_(&source), home_(&home) {}

    /// Takes a copy out of the pool, or makes one if the pool is empty. Returns it active, as a child of `parent` or, if null, of the pool's object.
    engine::Object& Pop(engine::Object* parent = nullptr);
    /// Puts the object back into the pool. No-op if it is there already.
    void Push(engine::Object& object);
    /// Puts the active copies back into the pool, except those that have become children of other objects.
    void PushAll();
    void Add(int count);

    /// Sets how many copies the pool is to have in all. `FillOne` makes them in advance, one by one.
    void Plan(int count) { planned_ = count; }
    /// Makes one of the copies that `Plan` has asked for. Returns false if all of them exist.
    bool FillOne();
    int Size() const { return size_; }  ///< number of copies made so far, in use or not
    int InUse() const { return size_ - static_cast<int>(free_.size()); }

private:
    engine::AssetRef<const engine::Template> template_;
    engine::Ref<engine::Object> home_;
    std::vector<engine::Ref<engine::Object>> free_;
    int size_ = 0, planned_ = 0;
};

class PoolManager : public Singleton<PoolManager> {
public:
    ObjPool& GetPool(const engine::Template& source);
    /// Called when a battle starts or its field is cleared: puts the active copies back into their pools, except those that are children of other
    /// objects.
    void Init();
    /// Returns how many copies are in use, of all pools together.
    int CurUse() const;

    /// Returns the quality that decides how many particles new effects show: the game's setting, or `DynamicQuality` if that is lower.
    EffectQuality FinalQuality() const;
    /// Upper limit of the effects' quality. Not used: no code lowers it, so it is always `High`.
    EffectQuality DynamicQuality = EffectQuality::High;

    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    std::map<const engine::Template*, std::unique_ptr<ObjPool>> pools_;
    std::vector<ObjPool*> filledInTurn_;
    size_t turn_ = 0;
};

}  // namespace Vantorel
