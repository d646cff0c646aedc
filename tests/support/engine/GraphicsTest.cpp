#include "support/engine/GraphicsTest.h"

#include <dlfcn.h>
#include <link.h>

#include <cstdlib>
#include <filesystem>

#include "engine/render/RenderSystem.h"
#include "engine/system/Screen.h"
#include "support/engine/KeptPicture.h"

namespace test {

namespace fs = std::filesystem;
using namespace engine;

EngineSettings InWindow(EngineSettings settings, Vector2Int screen) {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    settings.window = true;
    settings.screen = screen;
    return settings;
}

void KeepDriverLoaded() {
    auto keep = [](dl_phdr_info* library, size_t, void*) {
        if (std::string_view(library->dlpi_name).ends_with("_dri.so")) dlopen(library->dlpi_name, RTLD_LAZY | RTLD_NOLOAD | RTLD_NODELETE);
        return 0;
    };
    static const int once = dl_iterate_phdr(keep, nullptr);
    static_cast<void>(once);
}

GraphicsTest::GraphicsTest(Vector2Int screen, float pixelsPerUnit) : EngineTest(InWindow(Settings(), screen)), screen_(screen) {
    KeepDriverLoaded();
    Object& object = MakeObject("Camera");
    object.SetTag("MainCamera");
    object.GetTransform().SetLocalPosition({0, 0, -10});
    auto& camera = object.Add<Camera>();
    camera.size = static_cast<float>(screen.y) / 2 / pixelsPerUnit;
    camera_ = &camera;
}

Image GraphicsTest::Shot() {
    Step(1, 0);
    return RenderSystem::Get().Screenshot();
}

Color::Bytes GraphicsTest::PixelAt(Vector2 world) {
    Image image = Shot();
    Vector3 place = camera_->WorldToScreen(world);
    const uint8_t* pixel = image.At(static_cast<int>(place.x), screen_.y - 1 - static_cast<int>(place.y));
    return {pixel[0], pixel[1], pixel[2], pixel[3]};
}

void ExpectLikeKept(const Image& image, const std::string& name, float largestShare) {
    std::string problem =
        CompareWithKept(image, fs::path(TEST_IMAGES) / (name + ".png"), fs::canonical("/proc/self/exe").parent_path(), largestShare);
    if (!problem.empty()) ADD_FAILURE() << problem;
}

}  // namespace test
