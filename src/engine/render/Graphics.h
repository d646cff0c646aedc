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
    /// Draws a whole texture into another one, or into the screen if `destination` is null. The destination is the current target afterwards.
    /// If there is a material, its shader draws: `_MainTex` is the source, and the vertices are the corners of the unit square.
    static void Blit(const Texture& source, RenderTexture* destination, const Material* material = nullptr, int pass = 0);
    /// Copies the pixels of a texture, or of the screen if `from` is null, into a texture of the same size.
    static void Copy(RenderTexture* from, RenderTexture& to);
    /// Fills the whole current target with a part of a picture, pixel by pixel, which costs less than drawing it. `place` is the lower left
    /// corner of that part, in pixels.
    static void Cover(const RenderTexture& picture, Vector2Int place);
    static void Clear(RenderTexture* destination, const Color& color);

    /// Returns the texture that is being drawn into; null: the screen.
    static RenderTexture* Target();
    static void SetTarget(RenderTexture* target);

    /// Takes a texture from a pool; its old content is still in it. The caller has to return it by `GiveBack`. If it's held for more than 60
    /// frames, a warning in the log names the line that took it, unless `Keep` was called. `depthBits`: 0 for no depth buffer, 24 for one with a
    /// stencil.
    static RenderTexture& TakeTemporary(Vector2Int size, int depthBits = 0, PixelFormat format = PixelFormat::Rgba,
                                        std::source_location taker = std::source_location::current());
    /// Marks a texture from `TakeTemporary` as held for long on purpose, so that no warning is logged. Returns the same texture.
    static RenderTexture& Keep(RenderTexture& texture);
    static void GiveBack(RenderTexture& texture);
    static int TemporariesInUse();

    // Called by the engine before and after it draws a frame. If the window is larger than the game's picture, `EndWindow` centres the picture in
    // it and fills the rest with the colour `frame`.
    static void BeginWindow(Vector2Int size);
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
    /// Adds a command that draws the texture `from` into the whole texture `to`. The point uv of `to` shows the point uv x scale + offset of
    /// `from`.
    void Copy(Place from, Place to, Vector2 scale = {1, 1}, Vector2 offset = {});
    /// Adds a command that copies what was drawn so far, on the screen or in the camera's texture, into the whole texture `to`. The point uv of
    /// `to` shows the point uv x scale + offset of the screen.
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
