// Places the icons, lines and links that belong to rich texts. A text registers when its mesh was rebuilt; its icons, lines and links are placed in
// the same frame, once all graphics are built.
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
