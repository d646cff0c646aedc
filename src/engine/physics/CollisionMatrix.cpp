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

constexpr const char* MATRIX_FILE = "physics/collisions.json";
using Matrix = std::array<uint32_t, LAYER_COUNT>;  // for each layer a bit for each layer that it meets
std::optional<Matrix> matrix;

Matrix ReadMatrix() {
    Matrix read{};
    auto text = ReadFile(FileRoot::Content, MATRIX_FILE);
    if (!text) {
        LogError("{} is missing, so no colliders will touch", MATRIX_FILE);
        return read;
    }
    try {
        OrderedMap<std::string, std::vector<Layer>> lists;
        ReadJson(ParseJson(*text, MATRIX_FILE, Comments::Allowed), lists, ReadRules::STRICT, MATRIX_FILE);
        for (const auto& [name, met] : lists) {
            auto layer = ParseEnum<Layer>(name);
            if (!layer) throw DataError(MATRIX_FILE, name, "there is no layer of this name");
            for (Layer other : met) {
                read[static_cast<size_t>(*layer)] |= 1u << static_cast<int>(other);
                read[static_cast<size_t>(other)] |= 1u << static_cast<int>(*layer);
            }
        }
    } catch (const DataError& problem) {
        LogError("{}", problem.what());
        return {};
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
