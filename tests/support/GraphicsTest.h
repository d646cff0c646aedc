// Tests that look at what was drawn: an engine with an offscreen window.
#pragma once

#include "engine/render/Camera.h"
#include "engine/system/Image.h"
#include "support/EngineTest.h"

namespace test {

/// The same engine with an offscreen window.
engine::EngineSettings InWindow(engine::EngineSettings settings, engine::Vector2Int screen);

/// The graphics driver leaves memory behind. As long as it stays loaded, the sanitisers know whose that is: see leaks.txt.
/// For whoever opens a window of its own.
void KeepDriverLoaded();

class GraphicsTest : public EngineTest {
protected:
    /// `screen` also is what the camera sees: one unit is `pixelsPerUnit` pixels, the middle is 0, 0.
    explicit GraphicsTest(engine::Vector2Int screen = {100, 100}, float pixelsPerUnit = 10);

    engine::Camera& TheCamera() { return *camera_; }
    /// Draws a frame of no length.
    engine::Image Shot();
    engine::Color::Bytes PixelAt(engine::Vector2 world);

private:
    engine::Vector2Int screen_;
    engine::Ref<engine::Camera> camera_;
};

/// Compares with tests/images/<name>.png: see KeptPicture.h. On failure the pictures lie beside the test program.
void ExpectLikeKept(const engine::Image& image, const std::string& name, float largestShare = 0.002f);

}  // namespace test
