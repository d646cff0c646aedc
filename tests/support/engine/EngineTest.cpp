#include "support/engine/EngineTest.h"

#include <filesystem>

#include "engine/base/Random.h"
#include "engine/scene/Time.h"
#include "engine/system/App.h"
#include "engine/system/Files.h"
#include "engine/system/TemporaryFolder.h"

namespace test {

namespace {
constexpr double MONDAY_MORNING = 1767600000;  // 5 January 2026, 08:00 UTC
}

engine::EngineSettings EngineTest::Settings() {
    static const engine::TemporaryFolder folder;
    engine::EngineSettings settings;
    settings.dataFolder = folder.Path() + "/data";
    settings.contentFolder = std::filesystem::canonical("/proc/self/exe").parent_path() / "content";
    return settings;
}

EngineTest::EngineTest(const engine::EngineSettings& settings) {
    engine::SetConsoleLevel(engine::LogLevel::Error);
    listener_ = engine::AddLogListener([this](const engine::LogLine& line) { Hear(line); });
    std::filesystem::remove_all(Settings().dataFolder);
    engine::GameRandom().Seed(1);
    engine_ = std::make_unique<engine::Engine>(settings);
    engine::Clock::DriveByHand(MONDAY_MORNING, 0);
    engine::App::SetLanguages({"en"});
}

EngineTest::~EngineTest() {
    EndEngine();
    engine::ForgetFileTexts();
    std::filesystem::remove_all(Settings().dataFolder);
    engine::RemoveLogListener(listener_);
    std::erase(expected_, "");
    for (const std::string& missing : expected_) ADD_FAILURE() << "the log never said: " << missing;
}

void EngineTest::EndEngine() {
    templates_.clear();
    engine_.reset();
}

void EngineTest::Step(int frames, float seconds) {
    for (int i = 0; i < frames; ++i) engine_->Step(seconds);
}

void EngineTest::Run(float seconds) { Step(static_cast<int>(seconds * 60 + 0.5f)); }

engine::Object& EngineTest::Make(const std::string& templateText, engine::Object* parent) {
    templates_.push_back(engine::ParseTemplate(templateText, "test"));
    return engine::Copy(*templates_.back(), parent);
}

void EngineTest::ExpectLog(std::string part) { expected_.push_back(std::move(part)); }

void EngineTest::Hear(const engine::LogLine& line) {
    if (line.level < engine::LogLevel::Warning) return;
    ++problems_;
    for (auto expected = expected_.begin(); expected != expected_.end(); ++expected)
        if (line.text.find(*expected) != std::string::npos) {
            if (!expected->empty()) expected_.erase(expected);
            return;
        }
    ADD_FAILURE() << "unexpected in the log: " << line.text;
}

}  // namespace test
