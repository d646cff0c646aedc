// Pools of balls, bricks and effects, one for each template. They are filled ahead, one copy in each quick frame, and grow when they run empty.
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

/// How many copies a template is expected to need.
struct ObjPoolSelfSetting : engine::DataAsset {
    struct Planned {
        engine::AssetRef<engine::Template> prefab;
        int count = 0;
        FIELDS(prefab, count)
    };
    std::vector<Planned> poolCnt;
    std::vector<Planned> damageNumberCnt;  ///< damage numbers have pools of their own, in `FloatingNumber`
    FIELDS(poolCnt, damageNumberCnt)
};

class ObjPool {
public:
    ObjPool(const engine::Template& source, engine::Object& home) : template_(&source), home_(&home) {}

    /// Returns an active copy, as a child of `parent` or of the pool.
    engine::Object& Pop(engine::Object* parent = nullptr);
    /// Takes the object back. No-op if it is in the pool already.
    void Push(engine::Object& object);
    /// Takes back all copies that are still children of the pool.
    void PushAll();
    void Add(int count);

    /// Sets how many copies `FillOne` makes ahead.
    void Plan(int count) { planned_ = count; }
    /// Makes one of the planned copies; returns false if all exist.
    bool FillOne();
    int Size() const { return size_; }  ///< copies made so far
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
    /// Called when a battle starts: every pool takes back what is still in use.
    void Init();
    /// Objects taken out of all pools.
    int CurUse() const;

    /// How many particles new effects show: the game's setting, or `DynamicQuality` if that is lower, which holds for one frame.
    EffectQuality FinalQuality() const;
    EffectQuality DynamicQuality = EffectQuality::High;

    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    std::map<const engine::Template*, std::unique_ptr<ObjPool>> pools_;
    std::vector<ObjPool*> filledInTurn_;
    size_t turn_ = 0;
};

}  // namespace Vantorel
