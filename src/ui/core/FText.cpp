#include "ui/core/FText.h"

#include <fmt/core.h>

#include <unordered_map>

#include "ui/core/Utils.h"

namespace Lumora {

namespace {

struct Pool {
    std::unordered_map<int32_t, std::string> texts;
    std::string clashes;
};

// Created on first use, because constants in other files may need it before this file's own variables exist.
Pool& ThePool() {
    static Pool pool;
    return pool;
}

}  // namespace

FText::FText(std::string_view text) : entityID(FTextPool::StoreText(text)) {}

const std::string& FText::Text() const { return FTextPool::GetStoredText(entityID); }

bool FText::FromText(std::string_view text, FText& value) {
    value = FText(text);
    return true;
}

int32_t FTextPool::StoreText(std::string_view text) {
    int32_t id = Utils::GetFNV1aHashCode(text);
    std::string& stored = ThePool().texts[id];
    if (!stored.empty() && stored != text) ThePool().clashes += fmt::format("\"{}\" and \"{}\"\n", stored, text);
    stored = text;
    return id;
}

const std::string& FTextPool::GetStoredText(int32_t entityID) {
    static const std::string none;
    auto found = ThePool().texts.find(entityID);
    return found == ThePool().texts.end() ? none : found->second;
}

const std::string& FTextPool::Clashes() { return ThePool().clashes; }

}  // namespace Lumora
