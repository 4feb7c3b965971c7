/*
 * Feeds the localization service from two tables in memory and checks lookups, overriding,
 * failures and lifetime. Bring hands a table a new version, and the service takes it in over the
 * following frames, so tests run frames until a text or the ready state appears. The replaced
 * operators new and delete count allocations, to show that a lookup makes none.
 */
#include "source/Common/Localization/LocalizationService.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <new>

#include "engine/Application.h"
#include "engine/core/Log.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Localization/LocInternalImpl.h"
#include "tests/support/TableOfTexts.h"

using namespace Quib;

// Kept per thread, so allocations on other threads don't disturb the count.
static thread_local int64_t _allocations = 0;
void* operator new(size_t size, const std::nothrow_t&) noexcept {
  ++_allocations;
  return std::malloc(size);
}
// Goes through the version above, so both forms are counted once, and adds the exception that the
// plain form owes its callers when memory runs out.
void* operator new(size_t size) {
  if (void* memory = operator new(size, std::nothrow)) return memory;
  throw std::bad_alloc();
}
// The memory comes from malloc, so each form of delete has to use free.
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

struct LocalizationServiceTest : testing::Test {
  Engine::Application App;
  TableOfTexts Core{0}, LiveOps{1};
  Engine::Owned<LocalizationService> Service;
  int32_t ReadyMessages = 0;

  LocalizationServiceTest() {
    App.Start();
    Morvent::MessageRouter::AddListener<LocalizationReadyMessage>(
        [this](const LocalizationReadyMessage&) { ++ReadyMessages; });
  }
  // The listener holds a pointer to this fixture and must not outlive it.
  ~LocalizationServiceTest() override { Morvent::MessageRouter::Reset(); }

  // Separate from the constructor, so that a test can fill the tables before or after the service
  // exists. LiveOps is listed first although the core texts are read first: the order of this list
  // must not matter.
  void MakeService() {
    LocInternalImpl::Managers managers{LiveOps, Core};
    Service = Engine::MakeOwned<LocalizationService>(Engine::MakeOwned<LocInternalImpl>(managers));
  }
  bool BecomesReady() {
    return App.FramesUntil([&] { return Service->Ready(); }, 10);
  }
  bool Becomes(std::string_view key, std::string_view text) {
    return App.FramesUntil([&] { return Service->GetLocalizedString(key) == text; }, 10);
  }
};

TEST_F(LocalizationServiceTest, TextsAreUnescapedWhenRead) {
  // Mixes line endings and adds faulty lines: "ab" has no separator, "|no key" has an empty key
  // and "no text" an empty text. Only the first bar separates, so "formula" keeps "a|b|".
  Core.Bring("1",
             "title|Shop\r\nformula|a|b|\nlines|One\\nTwo \\q\nquote|\\q \\t\\\nab\n|no key\nno text|\nTITLE|other\r");
  MakeService();
  // Until the tables are read, a lookup gives back the key.
  EXPECT_EQ(Service->Localize("title"), "title");
  ASSERT_TRUE(BecomesReady());
  std::pair<std::string, std::string> cases[] = {
      {"title", "Shop"},          {"TITLE", "other"},     {"formula", "a|b|"}, {"lines", "One\nTwo \\q"},
      {"quote", "\\\\q \\t\\\\"}, {"no text", "no text"}, {"ab", "ab"},        {"", ""}};
  for (const auto& [key, text] : cases) EXPECT_EQ(Service->Localize(key), text) << key;
  // The stored form doubles the backslash before q and keeps \n as two characters. Localize turns
  // both back for "lines", but leaves "quote", which has no \n, with its doubled backslashes.
  EXPECT_EQ(Service->GetLocalizedString("lines"), "One\\nTwo \\\\q");
  EXPECT_EQ(Service->GetLocalize("title"), "Shop");
  // Unlike Localize, this gives the empty text and not the key.
  EXPECT_EQ(Service->GetLocalize("no text"), "");
  EXPECT_FALSE(Service->HasLocalizedText("no text"));
}

TEST_F(LocalizationServiceTest, EventTextsOverrideTheMainTable) {
  MakeService();
  LiveOps.Bring("7", "title|Sale\nevent|Halloween");
  App.Frames(5);
  EXPECT_FALSE(Service->Ready());  // the core texts come first
  Core.Bring("1", "title|Shop\nold|Old");
  ASSERT_TRUE(BecomesReady());
  ASSERT_TRUE(Becomes("title", "Sale"));
  EXPECT_EQ(Service->Localize("event"), "Halloween");

  // A view into the table of version 1. It must still be readable after version 2 has replaced
  // that table, so old texts have to stay in memory.
  std::string_view old = Service->GetLocalizedString("old");
  Core.Bring("2", "title|Store\nnew|New");
  ASSERT_TRUE(Becomes("new", "New"));
  EXPECT_EQ(Service->Localize("title"), "Sale");
  EXPECT_EQ(old, "Old");
  // The message is sent once, when the service first becomes ready, and not for each later table.
  EXPECT_EQ(ReadyMessages, 1);
}

TEST_F(LocalizationServiceTest, EventsWithoutTextsAreSkipped) {
  Core.Bring("1", "title|Shop");
  // Has the same version as the core table, which means that there are no event texts, so "Sale"
  // is ignored.
  LiveOps.Bring("1", "title|Sale");
  MakeService();
  ASSERT_TRUE(BecomesReady());
  App.Frames(5);
  EXPECT_EQ(Service->Localize("title"), "Shop");
}

TEST_F(LocalizationServiceTest, TheGameRunsWithoutTextTables) {
  MakeService();
  Core.Bring("1", "", false);
  App.Frames(5);
  EXPECT_FALSE(Service->Ready());
  // The service waits for the outcome of both tables. Once both have failed, it is ready without
  // any texts and shows keys.
  LiveOps.Bring("1", "", false);
  ASSERT_TRUE(BecomesReady());
  EXPECT_EQ(Service->Localize("title"), "title");
  EXPECT_EQ(ReadyMessages, 1);

  Core.Bring("1", "title|Shop");
  EXPECT_TRUE(Becomes("title", "Shop"));
}

// When the new texts arrive, the service of the restarted game has already read the old texts.
TEST_F(LocalizationServiceTest, TextsThatArriveAfterAFailureAreUsed) {
  Core.Bring("1", "title|Shop");
  Core.Bring("2", "", false);
  MakeService();
  ASSERT_TRUE(BecomesReady());
  Core.Bring("2", "title|Store");
  EXPECT_TRUE(Becomes("title", "Store"));
}

TEST_F(LocalizationServiceTest, ADestroyedServiceReceivesNothing) {
  Core.Bring("1", "title|Shop");
  MakeService();
  // The core texts are waiting, but a disposed service must not read them or announce that it is
  // ready.
  Service->Dispose();
  LiveOps.Bring("2", "title|Sale");
  App.Frames(5);
  EXPECT_EQ(ReadyMessages, 0);
  Service.reset();
  // Nothing is compared here: the test passes if the tables no longer call the deleted service.
  Core.Bring("3", "title|Store");
  App.Frames(5);
}

TEST_F(LocalizationServiceTest, ALookupAllocatesNoMemory) {
  Core.Bring("1", "a_key_that_is_longer_than_a_short_text|And a text that is longer too, with {0} to fill in");
  MakeService();
  // Reading the tables allocates, so it has to be over before the count is taken.
  ASSERT_TRUE(BecomesReady());
  int64_t before = _allocations;
  // The keys are too long for the buffer inside a std::string, so a lookup that made a temporary
  // string would be counted.
  size_t length = Service->GetLocalizedString("a_key_that_is_longer_than_a_short_text").size() +
                  Service->GetLocalizedString("another_key_that_is_longer_than_a_short_text").size() +
                  Service->HasLocalizedText("a_key_that_is_longer_than_a_short_text");
  EXPECT_EQ(_allocations, before);
  // 50 characters of text, 44 of the missing key that is returned as it is, and 1 for true.
  EXPECT_EQ(length, 50 + 44 + 1u);
}
