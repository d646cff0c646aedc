// Texts that were built in this frame and have icons, lines or links to place: done once behind all graphics.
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
