#include "engine/media/SoundLibrary.h"

#include <nlohmann/json.hpp>

#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/system/Files.h"

namespace engine {

namespace {
constexpr float LONG = 5;  // seconds; longer recordings are freed when nobody plays them
}

const SoundLibrary::Entry& SoundLibrary::Find(std::string_view path) {
    if (auto known = events_.find(path); known != events_.end()) return known->second;
    Entry& entry = events_[std::string(path)];
    std::string file = "sounds/" + std::string(path) + ".json";
    auto text = ReadFile(FileRoot::Content, file);
    if (!text) return entry;
    try {
        ReadJson(ParseJson(*text, file, Comments::Allowed), entry.event, ReadRules::STRICT, file);
        if (entry.event.files.empty()) throw DataError(file, "files", "expected at least one sound");
        entry.state = SoundLookUp::Found;
    } catch (const DataError& problem) {
        entry.state = SoundLookUp::Broken;
        LogError("{}", problem.what());
    }
    return entry;
}

std::shared_ptr<const Recording> SoundLibrary::Load(const std::string& file) {
    if (auto known = recordings_.find(file); known != recordings_.end()) return known->second;
    std::erase_if(recordings_, [](const auto& entry) { return entry.second.use_count() == 1 && entry.second->Seconds() > LONG; });
    auto bytes = ReadFile(FileRoot::Content, "sounds/" + file + ".wav");
    auto recording = bytes ? DecodeWave(*bytes) : std::nullopt;
    if (!recording) LogError("sounds/{}.wav is missing or broken", file);
    return recordings_[file] = recording ? std::make_shared<Recording>(*std::move(recording)) : nullptr;
}

std::array<std::shared_ptr<const Recording>, 2> SoundLibrary::LoadLayers(const SoundEvent& event, size_t choice) {
    auto calm = Load(event.files[choice]);
    if (!calm || event.wild.empty()) return {calm, nullptr};
    auto wild = Load(event.wild);
    if (wild && wild->SampleFrames() != calm->SampleFrames()) {
        LogError("sounds/{}.wav and sounds/{}.wav differ in length: layers of music must be equally long", event.wild, event.files[choice]);
        wild = nullptr;
    }
    return {calm, wild};
}

}  // namespace engine
