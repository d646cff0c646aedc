// Tools for full-screen effects: drawing and copying one texture into another, temporary textures, and lists of drawing commands.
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
    /// Draws a whole texture into another one, or into the screen if `destination` is null. The destination is the current target afterwards.
    /// If there is a material, its shader draws: `_MainTex` is the source, and the vertices are the corners of the unit square.
    static void Blit(const Texture& source, RenderTexture* destination, const Material* material = nullptr, int pass = 0);
    /// Copies the pixels of a texture, or of the screen if `from` is null, into a texture of the same size.
    static void Copy(RenderTexture* from, RenderTexture& to);
    /// Copies a part of `picture` over the whole current target, pixel by pixel, which costs less than drawing it. `place` is the lower left corner
    /// of that part, in pixels.
    static void Cover(const RenderTexture& picture, Vector2Int place);
    static void Clear(RenderTexture* destination, const Color& color);

    /// Returns the texture that is being drawn into; null: the screen.
    static RenderTexture* Target();
    static void SetTarget(RenderTexture* target);

    /// Takes a texture from a pool. It may still show an old image. The caller has to return it with `GiveBack`. After 60 frames, a warning is
    /// logged unless `Keep` was called. `depthBits` is 0 for no depth buffer, or 24 for one with a stencil.
    static RenderTexture& TakeTemporary(Vector2Int size, int depthBits = 0, PixelFormat format = PixelFormat::Rgba,
                                        std::source_location taker = std::source_location::current());
    /// Marks a texture from `TakeTemporary` as held for long on purpose, so that no warning is logged. Returns the same texture.
    static RenderTexture& Keep(RenderTexture& texture);
    static void GiveBack(RenderTexture& texture);
    static int TemporariesInUse();

    /// Prepares drawing a frame into a window of this size, in pixels. Called by the engine. If the game fills only a part of the window (`Screen`),
    /// the frame is drawn into a texture, which `EndWindow` copies into the window.
    static void BeginWindow(Vector2Int size);
    /// Called by the engine after it has drawn a frame. If the window is larger than the area that the game fills (`Screen`), puts this area into the
    /// middle of the window, and fills the rest with the colour `frame`.
    static void EndWindow(const Color& frame);

    /// Called by the render system once a frame: warns about temporary textures that are held for too long, and frees those that nobody has taken
    /// for a while.
    static void TidyTemporaries();
    static void DropTemporaries();  ///< frees all temporary textures; called when the render system ends
};

/// A list of drawing commands that are recorded first and run later: by `Run`, or in each frame after a camera has drawn (`Camera::AddCommands`).
class CommandList {
public:
    CommandList() = default;
    CommandList(const CommandList&) = delete;

    /// A texture that a command reads or draws into: a temporary one of this list, given by its id, or any other.
    struct Place {
        Place(int temporary) : isTemporary(true), temporary(temporary) {}
        Place(RenderTexture& texture) : texture(&texture) {}
        bool isTemporary = false;  ///< true: the texture is given by the id `temporary`; false: by `texture`
        int temporary = 0;
        Ref<RenderTexture> texture;
    };

    void TakeTemporary(int id, Vector2Int size, int depthBits = 0, std::source_location taker = std::source_location::current());
    void GiveBack(int id);
    /// Adds a command that draws a part of the texture `from` into the whole texture `to`. In texture coordinates, this part begins at `offset` and
    /// has the size `scale`. A negative `scale` flips it.
    void Copy(Place from, Place to, Vector2 scale = {1, 1}, Vector2 offset = {});
    /// Adds a command that copies a part of what was drawn so far, on the screen or in the camera's texture, into the whole texture `to`. In texture
    /// coordinates, this part begins at `offset` and has the size `scale`. A negative `scale` flips it.
    void CopyScreen(Place to, Vector2 scale = {1, 1}, Vector2 offset = {});
    void Draw(Place from, Place to, const Material& material, int pass = 0);

    void Clear() { commands_.clear(); }
    /// Runs all commands, except those whose textures or material were destroyed. Afterwards the current target is the same as before.
    void Run();

private:
    RenderTexture* Find(const Place& place) const;

    std::vector<std::function<void()>> commands_;
    std::map<int, RenderTexture*> temporaries_;
    Ref<RenderTexture> screen_;  ///< the texture that was being drawn into when `Run` began; null: the screen
};

}  // namespace engine
