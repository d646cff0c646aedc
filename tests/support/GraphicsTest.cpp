#include "support/GraphicsTest.h"

#include <dlfcn.h>
#include <link.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/render/RenderSystem.h"
#include "engine/system/Screen.h"

namespace test {

namespace fs = std::filesystem;
using namespace engine;

EngineSettings GraphicsTest::WindowSettings(Vector2Int screen) {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    EngineSettings settings = Settings();
    settings.window = true;
    settings.screen = screen;
    return settings;
}

namespace {

/// The graphics driver leaves memory behind. As long as it stays loaded, the sanitisers know whose that is: see leaks.txt.
void KeepDriverLoaded() {
    auto keep = [](dl_phdr_info* library, size_t, void*) {
        if (std::string_view(library->dlpi_name).ends_with("_dri.so")) dlopen(library->dlpi_name, RTLD_LAZY | RTLD_NOLOAD | RTLD_NODELETE);
        return 0;
    };
    static const int once = dl_iterate_phdr(keep, nullptr);
    static_cast<void>(once);
}

}  // namespace

GraphicsTest::GraphicsTest(Vector2Int screen, float pixelsPerUnit) : EngineTest(WindowSettings(screen)), screen_(screen) {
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
    fs::path kept = fs::path(TEST_IMAGES) / (name + ".png");
    fs::path beside = fs::canonical("/proc/self/exe").parent_path();
    std::ifstream file(kept, std::ios::binary);
    std::ostringstream bytes;
    bytes << file.rdbuf();
    auto expected = DecodeImage(bytes.str());
    auto fail = [&](const std::string& why) {
        std::string place = (beside / (name + ".new.png")).string();
        static_cast<void>(SaveImage(image, place));
        ADD_FAILURE() << name << ": " << why << "; the new picture is " << place;
    };
    if (!expected) return fail("there is no kept picture " + kept.string());
    if (expected->width != image.width || expected->height != image.height) return fail("the size differs");

    Image difference(image.width, image.height);
    int largest = 0;
    size_t differing = 0;
    for (size_t i = 0; i < image.pixels.size(); i += 4) {
        int most = 0;
        for (size_t part = 0; part < 3; ++part) {
            int d = std::abs(image.pixels[i + part] - expected->pixels[i + part]);
            difference.pixels[i + part] = static_cast<uint8_t>(std::min(255, d * 8));
            most = std::max(most, d);
        }
        difference.pixels[i + 3] = 255;
        largest = std::max(largest, most);
        differing += most > 8;
    }
    float share = static_cast<float>(differing) / static_cast<float>(image.width * image.height);
    if (share <= largestShare) return;
    static_cast<void>(SaveImage(difference, (beside / (name + ".difference.png")).string()));
    fail("largest difference " + std::to_string(largest) + ", share of differing pixels " + std::to_string(share));
}

}  // namespace test
