#include "app/publisher/Publisher.h"

#include <memory>

#include "app/publisher/LocalCrashKit.h"
#include "app/publisher/LocalPush.h"
#include "app/publisher/LocalSdk.h"
#include "app/publisher/OfflineAnswers.h"
#include "core/HttpConst.h"
#include "engine/base/Statics.h"
#include "engine/system/Http.h"
#include "engine/system/JavaBridge.h"
#include "platform/crash/CrashHandlerAndroid.h"
#include "platform/push/BeacoraAndroid.h"
#include "platform/sdk/SdkQz3Android.h"

namespace Vantorel {

static PublisherMoods moods;
AT_START = engine::RegisterReset([] { moods = {}; });
PublisherMoods& PublisherMoods::Get() { return moods; }

void InstallPublisher(std::string account) {
    auto sdk = std::make_shared<LocalSdk>(std::move(account));
    engine::ProvideJavaClass(SdkQz3Android::SDK_JAVA_CLASS, sdk);
    engine::ProvideJavaClass(SdkQz3Android::SDK_INIT_CLASS, sdk);
    auto crashes = std::make_shared<LocalCrashKit>();
    engine::ProvideJavaClass(CrashHandlerAndroid::KIT_CLASS, crashes);
    engine::ProvideJavaClass(CrashHandlerAndroid::ASSOCIATED_FILE_CLASS, crashes);
    engine::ProvideJavaClass(CrashHandlerAndroid::LIST_CLASS, std::make_shared<LocalList>());
    auto push = std::make_shared<LocalPush>();
    engine::ProvideJavaClass(BeacoraAndroid::BEACORA_JAVA_CLASS, push);
    engine::ProvideJavaClass(BeacoraAndroid::NATIVE_PUSH_JAVA_CLASS, push);
    if (!HttpConst::HasServer()) engine::AnswerHttp(&OfflineAnswers::Answer);
}

}  // namespace Vantorel
