#include <gmock/gmock.h>

#include "support/engine/EngineTest.h"
#include "ui/core/IndexedSet.h"
#include "ui/core/ListPool.h"

namespace Lumora {
namespace {

using ::testing::ElementsAre;

class PoolTest : public test::EngineTest {};

TEST_F(PoolTest, TheLastObjectGivenBackIsHandedOutFirst) {
    int made = 0;
    ObjectPool<int> pool([&](int& number) { number = ++made; }, nullptr, nullptr);
    int &a = pool.Get(), &b = pool.Get(), &c = pool.Get();
    pool.Release(a);
    pool.Release(b);
    EXPECT_EQ(pool.CountActive(), 1);
    EXPECT_EQ(&pool.Get(), &b);
    pool.Release(b);
    pool.Clear();
    EXPECT_EQ(pool.CountAll(), 1) << "who is out stays";
    EXPECT_EQ(c, 3);
    EXPECT_EQ(pool.Get(), 4);
}

TEST_F(PoolTest, AnObjectGivenBackTwiceNeverHasTwoOwners) {
    ObjectPool<int> pool;
    int &a = pool.Get(), &b = pool.Get();
    pool.Release(a);
    pool.Release(b);
    ExpectLog("Internal error. Trying to destroy object that is already released to pool.");
    pool.Release(a);
    EXPECT_NE(&pool.Get(), &pool.Get());
}

TEST_F(PoolTest, ListsComeEmptyAndGoBackWithTheirScope) {
    std::vector<float>* first = nullptr;
    {
        auto list = ListPool<float>::Get();
        list->push_back(1);
        first = &*list;
        EXPECT_NE(&*ListPool<float>::Get(), first);
    }
    auto list = ListPool<float>::Get();
    EXPECT_TRUE(list->empty());
    EXPECT_EQ(ListPool<float>::CountInactive(), 1);
    auto moved = std::move(list);
    EXPECT_EQ(ListPool<float>::CountInactive(), 1) << "its new holder gives it back";
}

TEST(IndexedSet, RemovingFillsTheGapWithTheLast) {
    IndexedSet<char> set;
    for (char c : {'a', 'b', 'c', 'd'}) set.Add(c);
    EXPECT_TRUE(set.Remove('b'));
    EXPECT_FALSE(set.Remove('b'));
    EXPECT_THAT(set.Items(), ElementsAre('a', 'd', 'c'));
    EXPECT_EQ(set.IndexOf('d'), 1);
    EXPECT_EQ(set.IndexOf('b'), -1);
    EXPECT_FALSE(set.AddUnique('c'));
    set.Replace(0, 'x');
    EXPECT_FALSE(set.Contains('a'));
    EXPECT_EQ(set.IndexOf('x'), 0);
}

TEST(IndexedSet, RemoveAllLooksAtWhatItMovesIntoTheGap) {
    IndexedSet<char> set;
    for (char c : {'a', 'b', 'c', 'd'}) set.Add(c);
    set.RemoveAll([](char c) { return c == 'a' || c == 'd'; });
    EXPECT_THAT(set.Items(), ElementsAre('c', 'b'));
}

TEST(IndexedSet, EqualItemsKeepTheirOrderWhenSorted) {
    IndexedSet<int> set;
    for (int number : {31, 12, 11, 32, 13}) set.Add(number);
    set.Sort([](int a, int b) { return a / 10 < b / 10; });
    EXPECT_THAT(set.Items(), ElementsAre(12, 11, 13, 31, 32));
    EXPECT_EQ(set.IndexOf(32), 4);
}

}  // namespace
}  // namespace Lumora
