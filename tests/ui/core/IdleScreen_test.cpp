// A screen on which nothing happens costs nothing but its drawing.
#include <cstdlib>
#include <new>

#include "engine/canvas/Canvas.h"
#include "support/ui/UiTest.h"

namespace {
int allocations = 0;
}

// The address sanitiser replaces these operators itself.
#if !__has_feature(address_sanitizer)
void* operator new(size_t size) {
    ++allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }
#endif

namespace Lumora {
namespace {

class IdleScreenTest : public test::UiTest {
protected:
    int AllocationsOfAFrame() {
        Step(5);
        int before = allocations;
        Step();
        return allocations - before;
    }
};

TEST_F(IdleScreenTest, Sleeps) {
    int bare = AllocationsOfAFrame();
    for (int i = 0; i < 500; ++i)
        MakeWidget(
            i < 20 ? R"({ "rect": {}, "components": { "USimpleRect": { "useBackgroundFilled": true } } })"
                   : R"({ "rect": { "position": [10, 20] }, "components": { "USimpleRect": { "visibility": "Visible", "useSafeArea": false } } })");
    int full = AllocationsOfAFrame();
    int built = UWidget::RootCanvas()->RebuildCount();
    EXPECT_GT(built, 0);
    EXPECT_EQ(full, bare);
    Step(3);
    EXPECT_EQ(UWidget::RootCanvas()->RebuildCount(), built);
}

}  // namespace
}  // namespace Lumora
