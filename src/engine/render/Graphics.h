// Drawing whole textures into one another: full-screen passes, copies, temporary textures, command lists.
#pragma once

#include <functional>
#include <map>
#include <source_location>
#include <string>
#include <vector>

#include "engine/render/Material.h"

namespace engine {

class Graphics {
public:
    /// Into a texture or, with null, the screen. With a material: through that pass; the source is its `_MainTex`.
    static void Blit(const Texture& source, RenderTexture* destination, const Material* material = nullptr, int pass = 0);
    static void Clear(RenderTexture* destination, const Color& color);

    /// What cameras and passes draw into now; null is the screen.
    static RenderTexture* Target();
    static void SetTarget(RenderTexture* target);

    /// From a pool; to be given back by hand. One that is kept for more than 60 frames is reported with the place that took it.
    static RenderTexture& TakeTemporary(Vector2Int size, int depthBits = 0, PixelFormat format = PixelFormat::Rgba,
                                        std::source_location taker = std::source_location::current());
    static void GiveBack(RenderTexture& texture);
    static int TemporariesInUse();

    /// By the render system: once a frame, and at its end.
    static void ReportKept();
    static void DropTemporaries();
};

/// Drawing written down, to be run at once or after a camera's picture.
class CommandList {
public:
    void TakeTemporary(int id, Vector2Int size);
    void GiveBack(int id);
    /// The screen, or the target in use; scaled and moved in texture places.
    void CopyScreen(int toId, Vector2 scale = {1, 1}, Vector2 offset = {});
    void Copy(int fromId, int toId);
    void Copy(int fromId, RenderTexture& to);
    void Draw(int fromId, int toId, const Material& material, int pass);
    void Clear() { commands_.clear(); }
    void Run();

private:
    std::vector<std::function<void()>> commands_;
    std::map<int, RenderTexture*> temporaries_;
};

}  // namespace engine
