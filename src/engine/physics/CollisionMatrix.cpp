#include "engine/physics/CollisionMatrix.h"

#include <array>
#include <nlohmann/json.hpp>
#include <optional>

#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/scene/Layers.h"
#include "engine/system/Files.h"

namespace engine {

namespace {

constexpr const char* FILE_NAME = "physics/collisions.json";
using Matrix = std::array<uint32_t, LAYER_COUNT>;  // for each layer a bit for each layer that it meets
std::optional<Matrix> matrix;

Matrix ReadMatrix() {
    Matrix read{};
    auto text = ReadFile(FileRoot::Content, FILE_NAME);
    if (!text) {
        LogError("{} is missing: nothing will touch", FILE_NAME);
        return read;
    }
    try {
        OrderedMap<std::string, std::vector<Layer>> lists;
        ReadJson(ParseJson(*text, FILE_NAME, Comments::Allowed), lists, ReadRules::STRICT, FILE_NAME);
        for (const auto& [name, met] : lists) {
            auto layer = ParseEnum<Layer>(name);
            if (!layer) throw DataError(FILE_NAME, name, "there is no such layer");
            for (Layer other : met) {
                read[static_cast<size_t>(*layer)] |= 1u << static_cast<int>(other);
                read[static_cast<size_t>(other)] |= 1u << static_cast<int>(*layer);
            }
        }
    } catch (const DataError& problem) {
        LogError("{}", problem.what());
    }
    return read;
}

}  // namespace

bool LayersMeet(int a, int b) {
    if (!matrix) matrix = ReadMatrix();
    return (*matrix)[static_cast<size_t>(a)] >> b & 1;
}

void ForgetCollisionMatrix() { matrix.reset(); }

}  // namespace engine
