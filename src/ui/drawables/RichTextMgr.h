// Places the icons, underlines and links of texts with markup. A text registers when its mesh was rebuilt. The placing follows in the same frame,
// once the meshes of all drawables are built.
#pragma once

namespace Lumora {

class UText;

class RichTextMgr {
public:
    static void RegisterForRichTextRebuild(UText& text);

private:
    static void PerformUpdate();
};

}  // namespace Lumora
