// Balls, bricks and effects are reused: one pool for each template, filled ahead on quick frames. A plan that was too small grows.
//
// The pools belong to the battle scene, whose physics their objects live in.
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
    std::vector<Planned> damageNumberCnt;  ///< numbers keep pools of their own
    FIELDS(poolCnt, damageNumberCnt)
};

class ObjPool {
public:
    ObjPool(const engine::Template& source, engine::Object& home) : template_(&source), home_(&home) {}

    /// An active copy, below `parent` or below the pool.
    engine::Object& Pop(engine::Object* parent = nullptr);
    /// A second push changes nothing.
    void Push(engine::Object& object);
    /// Takes back everything that is still below the pool.
    void PushAll();
    void Add(int count);

    void Plan(int count) { planned_ = count; }
    /// One more of the planned copies; false when all are there.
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
    /// Battle start: every pool takes back what lies about.
    void Init();
    /// Objects taken out of all pools.
    int CurUse() const;

    /// How much of their particles new effects show: as set for the game, or less for the frame in which this is lowered.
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
