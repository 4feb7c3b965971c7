#include <gtest/gtest.h>

#include <algorithm>
#include <random>
#include <set>

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Assets/AssetBundleTree.h"
#include "source/Common/Assets/BundleAssetContainer.h"
#include "source/Common/Assets/CharacterTagAssetBundleHelper.h"
#include "source/Common/Localization/FontMapping.h"
#include "source/Common/Localization/LocInternalImpl.h"
#include "source/Common/Localization/LocalizationService.h"
#include "tests/support/BundleDevice.h"
#include "tests/support/TableOfTexts.h"

namespace Quib {
namespace {

using Engine::TextAsset;

struct AssetBundleLoaderTest : testing::Test, BundleDevice {
  std::vector<std::string> Answers;
  AssetLoadCompleteCallback Note(const std::string& name) {
    return [this, name](const AssetHandleRef& handle) {
      auto text = handle->Asset().As<TextAsset>();
      Answers.push_back(name + ": " + (text ? text->Text() : "none"));
    };
  }
  std::vector<std::string> TakeAnswers() { return std::exchange(Answers, {}); }
  using Texts = std::vector<std::string>;
};

TEST_F(AssetBundleLoaderTest, RequestsShareALoadAndAreAnsweredLater) {
  Add("data/cup", "\"data/shelf\"");
  Add("data/shelf", "\"data/room\"");
  Add("data/room");
  AssetHandleRef early = Loader().LoadAssetAsync("Assets/data/cup.txt", Note("early"));
  App.Frames(3);
  Start();
  AssetHandleRef first = Loader().LoadAssetAsync("Assets/data/cup.txt", Note("first"), "", 7);
  AssetHandleRef second = Loader().LoadAssetAsync("assets/data/CUP.txt", Note("second"));
  AssetHandleRef dropped = Loader().LoadAssetAsync("Assets/data/cup.txt", Note("dropped"));
  dropped->Unload();
  EXPECT_EQ(TakeAnswers(), Texts());
  ASSERT_TRUE(App.FramesUntil([&] { return !Answers.empty(); }));
  EXPECT_EQ(TakeAnswers(), Texts({"early: text of data/cup", "first: text of data/cup", "second: text of data/cup"}));
  EXPECT_EQ(first->Asset(), second->Asset());
  EXPECT_EQ(first->Context().ToInt(), 7);

  Loader().LoadAsset("Assets/data/room.txt", Note("at once"), "Data/Room");
  App.Frame();
  EXPECT_EQ(TakeAnswers(), Texts({"at once: text of data/room"}));
  EXPECT_TRUE(App.FramesUntil([&] { return Loader().BundleTree() != nullptr; }));
}

TEST_F(AssetBundleLoaderTest, BundlesMayNeedEachOther) {
  Add("data/lock", "\"data/key\"");
  Add("data/key", "\"data/ring\"");
  Add("data/ring", "\"data/lock\", \"data/key\"");
  Start();
  for (const char* name : {"lock", "key", "ring"}) {
    Loader().LoadAssetAsync(std::string("Assets/data/") + name + ".txt", Note(name));
  }
  ASSERT_TRUE(App.FramesUntil([&] { return Answers.size() == 3; }));
  std::ranges::sort(Answers);
  EXPECT_EQ(TakeAnswers(), Texts({"key: text of data/key", "lock: text of data/lock", "ring: text of data/ring"}));
}

TEST_F(AssetBundleLoaderTest, WhatNobodyHoldsIsUnloadedTwoSecondsLater) {
  Add("data/cup", "\"data/shelf\"");
  Add("data/shelf");
  Start();
  AssetHandleRef handle = Loader().LoadAsset("Assets/data/cup.txt");
  App.Frame();
  Engine::Ref<Engine::Object> asset = handle->Asset();
  ASSERT_TRUE(asset);
  handle->Unload();
  handle->Unload();
  EXPECT_FALSE(handle->Asset());
  App.Frame(1);
  handle = Loader().LoadAsset("Assets/data/cup.txt");  // in time
  App.Frame();
  App.Frame(3);
  EXPECT_EQ(handle->Asset(), asset);

  Engine::SceneObject& instance = Engine::SceneObject::Create("made of it");
  Loader().RegisterInstance(handle, instance);
  EXPECT_THROW(Loader().RegisterInstance(handle, instance), Engine::DuplicateKeyError);
  handle->Unload();
  EXPECT_THROW(Loader().RegisterInstance(handle, instance), Engine::InvalidOperationError);
  App.Frame(3);
  App.Frame(3);
  EXPECT_TRUE(asset);
  Engine::DestroyNow(instance);
  Loader().FreeInstance(instance);
  Loader().FreeInstance(instance);
  App.Frame();
  EXPECT_FALSE(asset);
  EXPECT_FALSE(Engine::AssetSearch::Find("Assets/data/shelf.txt", Engine::WantedAsset::Of<TextAsset>()));
}

// Whatever order players of the bundles come and go in: who holds an asset has it, and in the end nothing is left open.
TEST_F(AssetBundleLoaderTest, BundlesStayOpenAsLongAsSomebodyNeedsThem) {
  std::mt19937 random(7);
  constexpr int32_t count = 12;
  const auto pick = [&](int32_t below) { return int32_t(random() % uint32_t(below)); };
  const auto path = [](int32_t bundle) { return "Assets/data/b" + std::to_string(bundle) + ".txt"; };
  for (int32_t bundle = 0; bundle < count; ++bundle) {
    std::string needs;
    for (int32_t more = pick(4); more > 0; --more) {  // also each other
      needs +=
          (needs.empty() ? "\"data/b" : ", \"data/b") + std::to_string((bundle + 1 + pick(count - 1)) % count) + '"';
    }
    Add("data/b" + std::to_string(bundle), needs);
  }
  Start();
  struct Hold {
    int32_t Bundle;
    AssetHandleRef Handle;
    std::shared_ptr<int32_t> Answers = std::make_shared<int32_t>(0);
  };
  std::vector<Hold> holds;
  const auto check = [&] {
    for (const Hold& hold : holds) {
      ASSERT_LE(*hold.Answers, 1);
      const auto text = hold.Handle->Asset().As<TextAsset>();
      ASSERT_EQ(text ? text->Text() : "none",
                *hold.Answers == 1 ? "text of data/b" + std::to_string(hold.Bundle) : "none");
    }
  };
  for (int32_t step = 0; step < (std::getenv("LONG_RUNS") ? 50'000 : 1500); ++step) {
    if (pick(2) == 0) {
      Hold hold{pick(count), {}};
      const auto note = [answers = hold.Answers](const AssetHandleRef&) { ++*answers; };
      hold.Handle =
          pick(2) == 0 ? Loader().LoadAsset(path(hold.Bundle), note) : Loader().LoadAssetAsync(path(hold.Bundle), note);
      holds.push_back(hold);
    } else if (!holds.empty()) {
      const auto gone = holds.begin() + pick(int32_t(holds.size()));
      gone->Handle->Unload();
      holds.erase(gone);
    }
    if (pick(3) == 0) App.Frame(pick(20) == 0 ? 3 : 0.02f);
    check();
    if (HasFatalFailure()) FAIL() << "in step " << step;
  }
  ASSERT_TRUE(
      App.FramesUntil([&] { return std::ranges::all_of(holds, [](const Hold& hold) { return *hold.Answers == 1; }); }));
  check();
  for (const Hold& hold : holds) hold.Handle->Unload();
  App.Frame(3);
  App.Frames(3);
  for (int32_t bundle = 0; bundle < count; ++bundle) {
    EXPECT_FALSE(Engine::AssetSearch::Find(path(bundle), Engine::WantedAsset::Of<TextAsset>())) << bundle;
  }
  EXPECT_TRUE(Engine::Log::Lines().empty());
}

// Bundles that are whole, come late, stay damaged or may not be fetched need each other, and the game begins anew now and
// then: each caller hears once, or never after a reset, and has what can be had.
static void PlayWithFailuresAndResets(int32_t seed) {
  std::mt19937 random{uint32_t(seed)};
  const auto pick = [&](int32_t below) { return int32_t(random() % uint32_t(below)); };
  constexpr int32_t count = 8;
  enum class Fate { Whole, Late, Damaged, Forbidden };
  struct Known {
    Fate Comes;
    BundleEntryRef Entry;
    Engine::Bytes File;
    std::set<int32_t> Needs;  // in the end also what those need
  };
  BundleDevice device;
  const bool mayNeedEachOther = pick(2) == 0;
  std::vector<Known> bundles;
  std::map<std::string, int32_t> places;
  const auto nameOf = [](int32_t bundle) { return "data/b" + std::to_string(bundle); };
  for (int32_t bundle = 0; bundle < count; ++bundle) {
    Known known{Fate(pick(3) == 0 ? pick(4) : pick(2)), {}, {}, {bundle}};
    std::string needs;
    for (int32_t more = pick(3); more > 0; --more) {
      const int32_t other = mayNeedEachOther ? pick(count) : bundle + 1 + pick(count);
      if (other >= count || !known.Needs.insert(other).second) continue;
      needs += (needs.empty() ? "\"" : ", \"") + nameOf(other) + '"';
    }
    known.Entry = device.Add(nameOf(bundle), needs);
    known.File = Engine::Files::ReadBytes(BundleDevice::AssetBundlePath(nameOf(bundle)));
    if (known.Comes != Fate::Whole) device.Files().RemoveBundlePathForReDownloadFile(nameOf(bundle));
    if (known.Comes == Fate::Forbidden) known.Entry->Status = BundleEntry::Statuses::DoNotDownload;
    places[nameOf(bundle)] = bundle;
    bundles.push_back(known);
  }
  for (int32_t round = 0; round < count; ++round) {
    for (Known& known : bundles) {
      for (int32_t need : std::set(known.Needs)) known.Needs.merge(std::set(bundles[size_t(need)].Needs));
    }
  }
  device.Start();
  std::vector<int32_t> wanted;
  AssetBundleQueueManager::Instance().OnBundleQueued.Add([&](const BundleEntryRef& entry) {
    if (places.contains(entry->LocalPath)) wanted.push_back(places[entry->LocalPath]);
  });
  const auto serve = [&] {
    for (int32_t bundle : std::exchange(wanted, {})) {
      const Known& known = bundles[size_t(bundle)];
      const std::string path = BundleDevice::AssetBundlePath(nameOf(bundle));
      known.Comes == Fate::Damaged ? Engine::Files::Write(path, "no bundle") : Engine::Files::Write(path, known.File);
      device.Files().AddFile(known.Entry, true);
    }
  };

  struct Ask {
    int32_t Bundle;
    AssetHandleRef Handle;
    int32_t Answers = 0;
    bool IsOver = false;  // by a reset
  };
  std::vector<std::shared_ptr<Ask>> asked;
  const auto reset = [&] {
    AssetBundleLoadFacade::ResetAssetLoader();
    for (const auto& ask : asked) ask->IsOver = true;
    device.Loader().Initialize();
  };
  const auto check = [&](bool isEnd) {
    for (const auto& ask : asked) {
      ASSERT_LE(ask->Answers, 1);
      const auto text = ask->Handle->Asset().As<TextAsset>();
      if (ask->IsOver) continue;
      if (isEnd) ASSERT_EQ(ask->Answers, 1) << nameOf(ask->Bundle);
      if (ask->Answers == 0) continue;
      const auto isLost = [&](int32_t bundle) { return bundles[size_t(bundle)].Comes > Fate::Late; };
      const std::set<int32_t>& needs = bundles[size_t(ask->Bundle)].Needs;
      const bool isWhole = std::ranges::none_of(needs, isLost);
      // Of two that need each other the one asked for last opens without the other.
      if (!isWhole && !isLost(ask->Bundle) && mayNeedEachOther) continue;
      ASSERT_EQ(text ? text->Text() : "none", isWhole ? "text of " + nameOf(ask->Bundle) : "none");
    }
  };
  for (int32_t step = 0; step < 150; ++step) {
    if (pick(2) == 0) {
      auto ask = std::make_shared<Ask>(pick(count));
      const int32_t then = pick(40);
      const auto hear = [&, ask = ask.get(), then](const AssetHandleRef&) {
        ++ask->Answers;
        if (then == 0) reset();
      };
      const std::string path = "Assets/" + nameOf(ask->Bundle) + ".txt";
      asked.push_back(ask);
      ask->Handle = pick(2) == 0 ? device.Loader().LoadAsset(path, hear) : device.Loader().LoadAssetAsync(path, hear);
    }
    if (pick(3) == 0) serve();
    if (pick(40) == 0) reset();
    if (pick(2) == 0) device.App.Frame();
    check(false);
    if (testing::Test::HasFatalFailure()) return;
  }
  device.App.FramesUntil([&] {
    serve();
    return std::ranges::all_of(asked, [](const auto& ask) { return ask->IsOver || ask->Answers == 1; });
  });
  check(true);
}

TEST(AssetBundleFailuresTest, EachCallerHearsWhateverFailsAndIsBegunAnew) {
  for (int32_t seed = 1; seed <= (std::getenv("LONG_RUNS") ? 2000 : 20); ++seed) {
    PlayWithFailuresAndResets(seed);
    if (testing::Test::HasFailure()) FAIL() << "with seed " << seed;
  }
}

TEST_F(AssetBundleLoaderTest, WhatCannotBeHadIsAnsweredWithNothing) {
  Add("data/cup");
  Add("data/needy", "\"data/lost\"");
  Add("data/forbidden", "", false)->Status = BundleEntry::Statuses::DoNotDownload;
  Start();
  Loader().LoadAssetAsync("Assets/data/other.txt", Note("not in its bundle"), "data/cup");
  Loader().LoadAssetAsync("Assets/data/unlisted.txt", Note("unlisted"));
  Loader().LoadAssetAsync("Assets/data/needy.txt", Note("dependency"));
  Loader().LoadAssetAsync("Assets/data/forbidden.txt", Note("forbidden"));
  Loader().LoadAssetAsync("../../secret", Note("outside"));
  Loader().LoadSceneAsync("nowhere", Engine::SceneMode::Additive, "", {}, [&](const std::string& name, auto load) {
    Answers.push_back(name + (load ? ": loads" : ": none"));
  });
  ASSERT_TRUE(App.FramesUntil([&] { return Answers.size() == 6; }));
  std::ranges::sort(Answers);
  EXPECT_EQ(TakeAnswers(), Texts({"dependency: none", "forbidden: none", "not in its bundle: none", "nowhere: none",
                                  "outside: none", "unlisted: none"}));
}

TEST_F(AssetBundleLoaderTest, AReceiverThatFailsStopsNobodyElse) {
  Add("data/cup");
  Start();
  Loader().LoadAssetAsync("Assets/data/cup.txt", [&](const AssetHandleRef&) {
    Answers.push_back("fails");
    throw Engine::Error("no");
  });
  Loader().LoadAssetAsync("Assets/data/cup.txt", Note("next"));
  AssetBundleResources::LoadAsync<Engine::Texture>(
      "Assets/data/cup.txt", [&](Engine::Ref<Engine::Texture>) { Answers.push_back("a text as a picture"); });
  ASSERT_TRUE(App.FramesUntil([&] { return Answers.size() > 1; }));
  App.Frames(5);
  EXPECT_EQ(TakeAnswers(), Texts({"fails", "next: text of data/cup"}));
}

TEST_F(AssetBundleLoaderTest, FetchesWhatIsMissingAndWhatIsDamagedTwice) {
  BundleEntryRef missing = Add("data/missing", "", false);
  BundleEntryRef damaged = Add("data/damaged");
  Start();
  auto& queue = AssetBundleQueueManager::Instance();
  std::vector<std::string> fetched;
  queue.OnBundleQueued.Add([&](const BundleEntryRef& entry) { fetched.push_back(entry->LocalPath); });
  Loader().LoadAssetAsync("Assets/data/missing.txt", Note("missing"));
  App.Frames(5);
  EXPECT_EQ(std::exchange(fetched, {}), Texts({"data/missing"}));
  std::filesystem::rename(Folder.Path + "/server", AssetBundlePath("data/missing"));
  Files().AddFile(missing, true);
  ASSERT_TRUE(App.FramesUntil([&] { return !Answers.empty(); }));
  EXPECT_EQ(TakeAnswers(), Texts({"missing: text of data/missing"}));

  Engine::Files::Write(AssetBundlePath("data/damaged"), "no bundle");
  Loader().LoadAssetAsync("Assets/data/damaged.txt", Note("damaged"));
  for (size_t attempt = 1; attempt <= 2; ++attempt) {
    ASSERT_TRUE(App.FramesUntil([&] { return fetched.size() == attempt; }));
    EXPECT_FALSE(Engine::Files::Exists(AssetBundlePath("data/damaged")));
    Engine::Files::Write(AssetBundlePath("data/damaged"), "no bundle");
    Files().AddFile(damaged, true);
  }
  ASSERT_TRUE(App.FramesUntil([&] { return !Answers.empty(); }));
  EXPECT_EQ(TakeAnswers(), Texts({"damaged: none"}));
  EXPECT_EQ(fetched.size(), 2u);
}

TEST_F(AssetBundleLoaderTest, ScenesKeepTheirBundlesOpen) {
  Folder.Write("Assets/scenes/vadov/arena.scene", R"({"type": "Scene", "objects": [{"name": "Stage"}]})");
  AddFile("scenes/vadov/arena", {"Assets/scenes/vadov/arena.scene"});
  Add("data/cup");
  Start();
  auto note = [&](const std::string& who) {
    return [&, who](const std::string&, std::optional<Engine::SceneLoad> load) {
      Answers.push_back(who + (load && load->IsDone() ? ": is there" : load ? ": waits" : ": none"));
    };
  };
  Loader().LoadSceneAsync("arena", Engine::SceneMode::Additive, "", {"data/cup", "data/lost"}, note("first"));
  Loader().LoadSceneAsync("arena", Engine::SceneMode::Additive, "", {}, note("second"));
  ASSERT_TRUE(App.FramesUntil([&] { return !Answers.empty(); }));
  EXPECT_EQ(TakeAnswers(), Texts({"first: is there", "second: is there"}));
  EXPECT_TRUE(Engine::Scenes::FindObject("Stage"));
  App.Frames(5);
  auto isOpen = [] { return Engine::AssetSearch::Find("Assets/data/cup.txt", Engine::WantedAsset::Of<TextAsset>()); };
  EXPECT_TRUE(isOpen());
  Loader().FreeScene("ARENA");
  App.Frame();
  EXPECT_FALSE(isOpen());

  std::optional<Engine::SceneLoad> held;
  Loader().LoadSceneAsync(
      "arena", Engine::SceneMode::Additive, "", {}, [&](const std::string&, auto load) { held = load; }, false);
  App.Frames(3);
  ASSERT_TRUE(held && !held->IsDone());
  held->SetActivation(true);
  App.Frames(2);
  EXPECT_TRUE(held->IsDone() && held->Result());
}

TEST_F(AssetBundleLoaderTest, TheNextLoaderFindsTheInitialContentOpen) {
  Add("data/logo", "\"data/paint\"");
  Add("data/paint");
  Add("data/cup");
  Start();
  Engine::Ref<TextAsset> logo;
  Loader().LoadInitialContentAssetImmediate<TextAsset>("Assets/data/logo.txt",
                                                       [&](Engine::Ref<TextAsset> asset) { logo = asset; });
  ASSERT_TRUE(logo);
  AssetHandleRef cup = Loader().LoadAsset("Assets/data/cup.txt", [](const AssetHandleRef&) {
    AssetBundleLoadFacade::ResetAssetLoader();  // the game starts anew in the middle of an update
  });
  Loader().LoadAssetAsync("Assets/data/paint.txt", Note("before the reset"));
  App.Frames(3);
  EXPECT_FALSE(cup->Asset());
  cup->Unload();
  EXPECT_TRUE(logo);
  EXPECT_FALSE(Loader().IsInitialized());

  std::filesystem::remove_all(AssetBundlePath("data"));
  Loader().Initialize();
  Loader().LoadAsset("Assets/data/logo.txt", Note("logo"));
  Loader().LoadAsset("Assets/data/paint.txt", Note("paint"));
  App.Frame();
  EXPECT_EQ(TakeAnswers(), Texts({"logo: text of data/logo", "paint: text of data/paint"}));
}

TEST_F(AssetBundleLoaderTest, AContainerHoldsTheAssetAskedForLast) {
  Add("data/cup");
  Add("data/jug");
  Start();
  BundleAssetContainer<TextAsset> container;
  container.OnAssetLoadedWithPath = [&](Engine::Ref<TextAsset> asset, const std::string& path) {
    Answers.push_back(path + (asset ? "" : ": none"));
  };
  container.Load("Assets/data/cup.txt");
  container.Load("Assets/data/jug.txt");
  ASSERT_TRUE(App.FramesUntil([&] { return !Answers.empty(); }));
  App.Frames(5);
  EXPECT_EQ(TakeAnswers(), Texts({"Assets/data/jug.txt"}));
  EXPECT_EQ(container.Asset()->Text(), "text of data/jug");
  container.Load("Assets/data/none.txt");
  EXPECT_FALSE(container.Asset());
  ASSERT_TRUE(App.FramesUntil([&] { return !Answers.empty(); }));
  EXPECT_EQ(TakeAnswers(), Texts({"Assets/data/none.txt: none"}));
  EXPECT_EQ(container.CurrentAssetPath(), "");
}

TEST_F(AssetBundleLoaderTest, TagIconsComeOutOfTheirAtlas) {
  Folder.Write("Assets/ui/north.png", std::string("\x89PNG\r\n\x1A\n\0\0\0\0IHDR\0\0\0\x07\0\0\0\x05", 24));
  std::string atlas = CharacterTagAssetBundleHelper::REGION_AND_ARCHETYPE_ATLAS;
  Folder.Write(atlas, R"({"type": "Atlas", "Sprites": {"group_region_north": "Assets/ui/north.png"}})");
  AddFile("ui/atlas/region_and_archetype_tags", {atlas, "Assets/ui/north.png"});
  Start();
  AssetHandleRef handle, other;
  auto note = [&](Engine::Ref<Engine::Sprite> sprite) { Answers.push_back(std::to_string(sprite->Texture->Width)); };
  using Tags = CharacterTagAssetBundleHelper;
  EXPECT_TRUE(Tags::LoadSpriteFromAtlas("x/group_region_south.png", other, note));  // not in it: no call
  EXPECT_TRUE(Tags::LoadSpriteFromAtlas("x/group_region_north.png", handle, note));
  ASSERT_TRUE(App.FramesUntil([&] { return !Answers.empty(); }));
  EXPECT_EQ(TakeAnswers(), Texts({"7"}));
}

TEST_F(AssetBundleLoaderTest, ALanguageBringsItsFonts) {
  Folder.Write("Assets/data/arabic.asset", R"({"type": "ExoticTextMeshFontMapping", "OutlineMultiplier": 2})");
  AddFile("data/arabic", {"Assets/data/arabic.asset"});
  Start();
  TableOfTexts table;
  table.Spoken.FontMappingBundlePath = "Assets/data/arabic.asset";
  LocalizationService service(Engine::MakeOwned<LocInternalImpl>(LocInternalImpl::Managers{table}));
  table.Bring("1", "key|text");
  ASSERT_TRUE(App.FramesUntil([&] { return bool(service.CurrentFontMapping()); }));
  EXPECT_EQ(service.CurrentFontMapping()->OutlineMultiplier, 2);
}

TEST(AssetPathsTest, NamesOfAssetsAndTags) {
  using Tags = CharacterTagAssetBundleHelper;
  EXPECT_EQ(AssetBundleResources::AppendAssetPath("data/foo"), "Assets/data/foo.asset");
  EXPECT_EQ(AssetBundleResources::AppendAssetPath("Assets/data/foo.bytes"), "Assets/data/foo.bytes");
  EXPECT_EQ(AssetBundleResources::AppendAssetPath("data/ed.2/foo"), "Assets/data/ed.2/foo");
  EXPECT_EQ(Tags::RemoveFullPath("folder/icon_tag_archetype_fast.png"), "icon_tag_archetype_fast");
  EXPECT_EQ(Tags::RemoveFullPath("icon.png"), "icon.png");
  EXPECT_EQ(Tags::GetTagIconBundleName("icon_group_region_north_boost"), "ui/atlas/region_and_archetype_tags");
  EXPECT_EQ(Tags::GetTagIconBundleName("icon"), "");
  EXPECT_EQ(Tags::GetAtlasPath("icon_group_race_elf"), "");
  AssetHandleRef handle;
  EXPECT_FALSE(Tags::LoadSpriteFromAtlas("x/base_character_a.png", handle, {}));
  EXPECT_FALSE(handle);
}

}  // namespace
}  // namespace Quib
