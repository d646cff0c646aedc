// Tests that look at what was drawn: an engine with an offscreen window.
#pragma once

#include "engine/render/Camera.h"
#include "engine/system/Image.h"
#include "support/engine/EngineTest.h"

namespace test {

/// Returns the settings with an offscreen window of this size, in pixels.
engine::EngineSettings InWindow(engine::EngineSettings settings, engine::Vector2Int screen);

/// Keeps the graphics driver loaded until the process ends. The driver leaks memory, and the sanitisers can ignore that (leaks.txt) only if the
/// driver is still loaded when they report. Call this in tests that open a window without `GraphicsTest`.
void KeepDriverLoaded();

class GraphicsTest : public EngineTest {
protected:
    /// `screen` is the window's size in pixels. The camera sees all of it: a unit is `pixelsPerUnit` pixels, and 0, 0 is in the middle.
    explicit GraphicsTest(engine::Vector2Int screen = {100, 100}, float pixelsPerUnit = 10);

    engine::Camera& TheCamera() { return *camera_; }
    /// Draws a frame in which no time passes, and returns the picture.
    engine::Image Shot();
    engine::Color::Bytes PixelAt(engine::Vector2 world);

private:
    engine::Vector2Int screen_;
    engine::Ref<engine::Camera> camera_;
};

/// Fails if the picture differs from tests/images/<name>.png: see KeptPicture.h. The new picture then lies beside the test program.
void ExpectLikeKept(const engine::Image& image, const std::string& name, float largestShare = 0.002f);

}  // namespace test
