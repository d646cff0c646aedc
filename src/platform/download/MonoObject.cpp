#include "platform/download/MonoObject.h"

#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Scene.h"
#include "platform/download/LogUtils.h"

namespace Vantorel {

REGISTER_COMPONENT(MonoObject)

engine::Ref<MonoObject> MonoObject::instance;

void MonoObject::Init() {
    if (instance) return LogUtils::LogError("非法调用，MonoObject已经实例化。");
    engine::Object& object = engine::MakeObject("MonoObject");
    object.KeepThroughSceneChanges();
    instance = &object.Add<MonoObject>();
    LogUtils::Log("Create MonoObject");
}

MonoObject* MonoObject::Inst() {
    if (!instance) LogUtils::LogError("非法调用，MonoObject未实例化。");
    return instance.Get();
}

void MonoObject::Dispose() {
    if (MonoObject* gone = Inst()) engine::DestroyNow(&gone->GetObject());
}

void MonoObject::OnAppQuits() {
    OnExit();
    OnUpdate.Clear();
    OnExit.Clear();
}

void MonoObject::OnDestroyed() { LogUtils::Log("Destroy MonoObject(OnDestroy)"); }

}  // namespace Vantorel
