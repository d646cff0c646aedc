// The base of tests that look at what was drawn: an engine with an offscreen window and a camera.
#pragma once

#include "engine/render/Camera.h"
#include "engine/system/Image.h"
#include "support/engine/EngineTest.h"

namespace test {

/// Returns these settings, changed to open an offscreen window. `screen`: its size in pixels.
engine::EngineSettings InWindow(engine::EngineSettings settings, engine::Vector2Int screen);

/// Keeps the graphics driver loaded until the process ends. Call it in tests that open a window without `GraphicsTest`: the driver leaks memory, and
/// the sanitisers can ignore that (leaks.txt) only if the driver is still loaded when they report.
void KeepDriverLoaded();

class GraphicsTest : public EngineTest {
protected:
    /// `screen`: size of the window in pixels. The camera looks at the point 0, 0 of the world, and shows a unit as `pixelsPerUnit` pixels.
    explicit GraphicsTest(engine::Vector2Int screen = {100, 100}, float pixelsPerUnit = 10);

    engine::Camera& TheCamera() { return *camera_; }
    /// Draws a frame in which no time passes, and returns the picture.
    engine::Image Shot();
    engine::Color::Bytes PixelAt(engine::Vector2 world);

private:
    engine::Vector2Int screen_;
    engine::Ref<engine::Camera> camera_;
};

/// The test fails if more than `largestShare` of the picture's pixels differ from tests/images/<name>.png. The new picture is then saved beside the
/// test program.
void ExpectLikeKept(const engine::Image& image, const std::string& name, float largestShare = 0.002f);

}  // namespace test
