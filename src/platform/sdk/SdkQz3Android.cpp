#include "platform/sdk/SdkQz3Android.h"

namespace Vantorel {

const engine::JavaHandle& SdkQz3Android::JavaClass() {
    if (!javaClass_) javaClass_ = engine::FindJavaClass(SDK_JAVA_CLASS);
    return javaClass_;
}

const engine::JavaHandle& SdkQz3Android::JavaInst() {
    if (!javaInst_) javaInst_ = engine::CallJava<engine::JavaHandle>(JavaClass(), "getInst");
    return javaInst_;
}

}  // namespace Vantorel
