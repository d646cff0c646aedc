#include "archive/SaveUtil.h"

#include <fmt/core.h>

#include <fstream>
#include <iterator>
#include <random>

#include "core/PlatformPort.h"
#include "engine/base/Log.h"
#include "engine/base/PackedText.h"
#include "engine/system/Preferences.h"

namespace Vantorel {

using engine::Preferences;

namespace {
bool IsMissing(std::string_view key) {
    if (Preferences::HasKey(key)) return false;
    engine::LogError("Can't find key [{}]", key);
    return true;
}
std::string AgreementKey(const std::string& account) { return SaveConst::keyAgreeProtocol + account; }
}  // namespace

bool SaveUtil::HasKey(std::string_view key) { return Preferences::HasKey(key); }
int SaveUtil::GetInt(std::string_view key) { return IsMissing(key) ? 0 : Preferences::GetInt(key); }
void SaveUtil::SetInt(std::string_view key, int value) { Preferences::Set(key, value); }
float SaveUtil::GetFloat(std::string_view key) { return IsMissing(key) ? 0 : Preferences::GetFloat(key); }
void SaveUtil::SetFloat(std::string_view key, float value) { Preferences::Set(key, value); }
std::string SaveUtil::GetString(std::string_view key) { return IsMissing(key) ? "" : Preferences::GetText(key); }
void SaveUtil::SetString(std::string_view key, std::string value) { Preferences::Set(key, std::move(value)); }

bool SaveUtil::GetBool(std::string_view key) {
    if (Preferences::HasKey(key)) return Preferences::GetInt(key) != 0;
    engine::LogWarning("Can't find key [{}]", key);
    return false;
}

std::string SaveUtil::MachineId() {
    std::ifstream file("/etc/machine-id");
    return {std::istreambuf_iterator<char>(file), {}};
}

std::string SaveUtil::Device() {
    static const std::string MACHINE = fmt::format("-{:08x}", engine::Checksum(MachineId()));
    std::string device = Preferences::GetText(SaveConst::keyDevice);
    if (device.ends_with(MACHINE)) return device;
    // There is no name yet, or it comes with a data folder that was copied from another machine. Two machines must not count their saves under the
    // same name.
    device = fmt::format("{:08x}", std::random_device()()) + MACHINE;
    SetString(SaveConst::keyDevice, device);
    Preferences::Save();  // immediately: the name must be on the disk before a save counts under it
    return device;
}
void SaveUtil::ForgetDevice() {
    Preferences::Remove(SaveConst::keyDevice);
    Preferences::Save();
}

void SaveUtil::OnAgreePrivacy() {
    // The agreement is also saved for `NO_ACCOUNT`, or the player would be asked again before each login.
    for (const std::string& account : {PlatformPort::Get().Pid(), std::string(NO_ACCOUNT)}) SetBool(AgreementKey(account), true);
}
bool SaveUtil::HasAgreePrivacy() {
    std::string key = AgreementKey(PlatformPort::Get().Pid());
    return HasKey(key) && GetBool(key);
}

}  // namespace Vantorel
