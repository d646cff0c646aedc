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
    /// Into a texture or, with null, the screen, which is then the target in use. With a material: through that pass; the source is
    /// its `_MainTex`, and the corners of what is drawn are those of the unit square.
    static void Blit(const Texture& source, RenderTexture* destination, const Material* material = nullptr, int pass = 0);
    /// Out of a texture or, with null, the screen; both have the same size.
    static void Copy(RenderTexture* from, RenderTexture& to);
    /// Lays the part of a picture that begins at this place over the whole target in use, pixel by pixel: that costs less than drawing it.
    static void Cover(const RenderTexture& picture, Vector2Int place);
    static void Clear(RenderTexture* destination, const Color& color);

    /// What cameras and passes draw into now; null is the screen.
    static RenderTexture* Target();
    static void SetTarget(RenderTexture* target);

    /// From a pool; to be given back by hand. One that is held for more than 60 frames is reported with the place that took it,
    /// unless it was marked by `Keep`.
    static RenderTexture& TakeTemporary(Vector2Int size, int depthBits = 0, PixelFormat format = PixelFormat::Rgba,
                                        std::source_location taker = std::source_location::current());
    /// Held for long on purpose, until it is given back.
    static RenderTexture& Keep(RenderTexture& texture);
    static void GiveBack(RenderTexture& texture);
    static int TemporariesInUse();

    /// By the engine, around all that a frame draws. In a larger window the screen stands in the middle, on this colour.
    static void BeginWindow(Vector2Int size);
    static void EndWindow(const Color& frame);

    /// By the render system: once a frame, and at its end.
    static void ReportKept();
    static void DropTemporaries();
};

/// Drawing written down, to be run at once or after a camera's picture.
class CommandList {
public:
    CommandList() = default;
    CommandList(const CommandList&) = delete;

    /// What a command reads or draws into: a temporary texture by its id, or a texture of somebody else.
    struct Place {
        Place(int temporary) : temporary(temporary) {}
        Place(RenderTexture& texture) : texture(&texture), isOwned(true) {}
        int temporary = 0;
        Ref<RenderTexture> texture;
        bool isOwned = false;
    };

    void TakeTemporary(int id, Vector2Int size, int depthBits = 0, std::source_location taker = std::source_location::current());
    void GiveBack(int id);
    /// A texture place of the destination reads that place of the source, scaled and then moved.
    void Copy(Place from, Place to, Vector2 scale = {1, 1}, Vector2 offset = {});
    /// Out of the target in use when the list runs: the screen, or what the camera draws into.
    void CopyScreen(Place to, Vector2 scale = {1, 1}, Vector2 offset = {});
    void Draw(Place from, Place to, const Material& material, int pass = 0);

    void Clear() { commands_.clear(); }
    /// Commands whose textures or material are gone are left out. The target in use stays as it is.
    void Run();

private:
    RenderTexture* Find(const Place& place) const;

    std::vector<std::function<void()>> commands_;
    std::map<int, RenderTexture*> temporaries_;
    Ref<RenderTexture> screen_;
};

}  // namespace engine
