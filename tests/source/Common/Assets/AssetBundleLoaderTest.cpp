#include <gtest/gtest.h>

#include <algorithm>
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
  std::vector<std::string> Responses;
  AssetLoadCompleteCallback Note(const std::string& name) {
    return [this, name](const AssetHandleRef& handle) {
      auto text = handle->Asset().As<TextAsset>();
      Responses.push_back(name + ": " + (text ? text->Text() : "none"));
    };
  }
  std::vector<std::string> TakeResponses() { return std::exchange(Responses, {}); }
  using Texts = std::vector<std::string>;
};

TEST_F(AssetBundleLoaderTest, RequestsForOneAssetShareItsLoading) {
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
  EXPECT_EQ(TakeResponses(), Texts());
  ASSERT_TRUE(App.FramesUntil([&] { return !Responses.empty(); }));
  EXPECT_EQ(TakeResponses(), Texts({"early: text of data/cup", "first: text of data/cup", "second: text of data/cup"}));
  EXPECT_EQ(first->Asset(), second->Asset());
  EXPECT_EQ(first->Context().ToInt(), 7);

  Loader().LoadAsset("Assets/data/room.txt", Note("at once"), "Data/Room");
  App.Frame();
  EXPECT_EQ(TakeResponses(), Texts({"at once: text of data/room"}));
  EXPECT_TRUE(App.FramesUntil([&] { return Loader().BundleTree() != nullptr; }));
}

TEST_F(AssetBundleLoaderTest, BundlesCanDependOnEachOther) {
  Add("data/lock", "\"data/key\"");
  Add("data/key", "\"data/ring\"");
  Add("data/ring", "\"data/lock\", \"data/key\"");
  Start();
  for (const char* name : {"lock", "key", "ring"}) {
    Loader().LoadAssetAsync(std::string("Assets/data/") + name + ".txt", Note(name));
  }
  ASSERT_TRUE(App.FramesUntil([&] { return Responses.size() == 3; }));
  std::ranges::sort(Responses);
  EXPECT_EQ(TakeResponses(), Texts({"key: text of data/key", "lock: text of data/lock", "ring: text of data/ring"}));
}

TEST_F(AssetBundleLoaderTest, UnusedAssetsAreUnloadedAfterTwoSeconds) {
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
  handle = Loader().LoadAsset("Assets/data/cup.txt");  // before the bundle, which is no longer used, is closed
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
  App.Frame();  // at once: the delay of two seconds is only for the last handle
  EXPECT_FALSE(asset);
  EXPECT_FALSE(Engine::AssetSearch::Find("Assets/data/shelf.txt", Engine::WantedAsset::Of<TextAsset>()));
}

TEST_F(AssetBundleLoaderTest, AMissingAssetIsReportedAsNull) {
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
    Responses.push_back(name + (load ? ": loads" : ": none"));
  });
  ASSERT_TRUE(App.FramesUntil([&] { return Responses.size() == 6; }));
  std::ranges::sort(Responses);
  EXPECT_EQ(TakeResponses(), Texts({"dependency: none", "forbidden: none", "not in its bundle: none", "nowhere: none",
                                    "outside: none", "unlisted: none"}));
  std::set<std::string> wrong;  // paths; an asset that isn't available now may have a right one
  bool isListMissed = false;
  for (const auto& line : Engine::Log::Lines()) {
    if (line.Text.starts_with("Can't find the asset ")) wrong.insert(line.Text.substr(21));
    isListMissed |= line.Text.starts_with("The bundle data/needy can't be used: data/lost has to be listed");
  }
  EXPECT_TRUE(isListMissed);
  EXPECT_EQ(wrong,
            std::set<std::string>({"../../secret in the bundle .", "Assets/data/other.txt in the bundle data/cup.",
                                   "Assets/data/unlisted.txt in the bundle data/unlisted."}));
}

TEST_F(AssetBundleLoaderTest, AFailingCallbackDoesNotAffectOthers) {
  Add("data/cup");
  Start();
  Loader().LoadAssetAsync("Assets/data/cup.txt", [&](const AssetHandleRef&) {
    Responses.push_back("fails");
    throw Engine::Error("no");
  });
  Loader().LoadAssetAsync("Assets/data/cup.txt", Note("next"));
  AssetBundleResources::LoadAsync<Engine::Texture>(
      "Assets/data/cup.txt", [&](Engine::Ref<Engine::Texture>) { Responses.push_back("a text as a picture"); });
  ASSERT_TRUE(App.FramesUntil([&] { return Responses.size() > 1; }));
  App.Frames(5);
  EXPECT_EQ(TakeResponses(), Texts({"fails", "next: text of data/cup"}));
}

TEST_F(AssetBundleLoaderTest, MissingBundlesAreDownloadedAndDamagedOnesTwice) {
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
  ASSERT_TRUE(App.FramesUntil([&] { return !Responses.empty(); }));
  EXPECT_EQ(TakeResponses(), Texts({"missing: text of data/missing"}));

  Engine::Files::Write(AssetBundlePath("data/damaged"), "no bundle");
  Loader().LoadAssetAsync("Assets/data/damaged.txt", Note("damaged"));
  for (size_t attempt = 1; attempt <= 2; ++attempt) {
    ASSERT_TRUE(App.FramesUntil([&] { return fetched.size() == attempt; }));
    EXPECT_FALSE(Engine::Files::Exists(AssetBundlePath("data/damaged")));
    Engine::Files::Write(AssetBundlePath("data/damaged"), "no bundle");
    Files().AddFile(damaged, true);
  }
  ASSERT_TRUE(App.FramesUntil([&] { return !Responses.empty(); }));
  EXPECT_EQ(TakeResponses(), Texts({"damaged: none"}));
  EXPECT_EQ(std::exchange(fetched, {}).size(), 2u);

  Loader().Reset();
  Engine::Files::Write(AssetBundlePath("android"), "no bundle");  // replaces the bundle that lists the others
  Loader().Initialize();
  EXPECT_FALSE(Loader().IsInitialized());
  EXPECT_EQ(fetched, Texts({"android"}));
}

TEST_F(AssetBundleLoaderTest, ScenesKeepTheirBundlesOpen) {
  Folder.Write("Assets/scenes/vadov/arena.scene", R"({"type": "Scene", "objects": [{"name": "Stage"}]})");
  AddFile("scenes/vadov/arena", {"Assets/scenes/vadov/arena.scene"});
  Add("data/cup");
  Start();
  auto note = [&](const std::string& who) {
    return [&, who](const std::string&, std::optional<Engine::SceneLoad> load) {
      Responses.push_back(who + (load && load->IsDone() ? ": is there" : load ? ": waits" : ": none"));
    };
  };
  Loader().LoadSceneAsync("arena", Engine::SceneMode::Additive, "", {"data/cup", "data/lost"}, note("first"));
  Loader().LoadSceneAsync("arena", Engine::SceneMode::Additive, "", {}, note("second"));
  ASSERT_TRUE(App.FramesUntil([&] { return !Responses.empty(); }));
  EXPECT_EQ(TakeResponses(), Texts({"first: is there", "second: is there"}));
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
    AssetBundleLoadFacade::ResetAssetLoader();  // the game is reset in the middle of an update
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
  EXPECT_EQ(TakeResponses(), Texts({"logo: text of data/logo", "paint: text of data/paint"}));
}

TEST_F(AssetBundleLoaderTest, AContainerHoldsTheLastRequestedAsset) {
  Add("data/cup");
  Add("data/jug");
  Start();
  BundleAssetContainer<TextAsset> container;
  container.OnAssetLoadedWithPath = [&](Engine::Ref<TextAsset> asset, const std::string& path) {
    Responses.push_back(path + (asset ? "" : ": none"));
  };
  container.Load("Assets/data/cup.txt");
  container.Load("Assets/data/jug.txt");
  ASSERT_TRUE(App.FramesUntil([&] { return !Responses.empty(); }));
  App.Frames(5);
  EXPECT_EQ(TakeResponses(), Texts({"Assets/data/jug.txt"}));
  EXPECT_EQ(container.Asset()->Text(), "text of data/jug");
  container.Load("Assets/data/none.txt");
  EXPECT_FALSE(container.Asset());
  ASSERT_TRUE(App.FramesUntil([&] { return !Responses.empty(); }));
  EXPECT_EQ(TakeResponses(), Texts({"Assets/data/none.txt: none"}));
  EXPECT_EQ(container.CurrentAssetPath(), "");
}

TEST_F(AssetBundleLoaderTest, TagIconsAreLoadedFromTheirAtlas) {
  Folder.Write("Assets/ui/north.png", std::string("\x89PNG\r\n\x1A\n\0\0\0\0IHDR\0\0\0\x07\0\0\0\x05", 24));
  std::string atlas = CharacterTagAssetBundleHelper::REGION_AND_ARCHETYPE_ATLAS;
  Folder.Write(atlas, R"({"type": "Atlas", "Sprites": {"group_region_north": "Assets/ui/north.png"}})");
  AddFile("ui/atlas/region_and_archetype_tags", {atlas, "Assets/ui/north.png"});
  Start();
  AssetHandleRef handle, other;
  auto note = [&](Engine::Ref<Engine::Sprite> sprite) { Responses.push_back(std::to_string(sprite->Texture->Width)); };
  using Tags = CharacterTagAssetBundleHelper;
  // The atlas has no such picture: `note` isn't called.
  EXPECT_TRUE(Tags::LoadSpriteFromAtlas("x/group_region_south.png", other, note));
  EXPECT_TRUE(Tags::LoadSpriteFromAtlas("x/group_region_north.png", handle, note));
  ASSERT_TRUE(App.FramesUntil([&] { return !Responses.empty(); }));
  EXPECT_EQ(TakeResponses(), Texts({"7"}));
}

TEST_F(AssetBundleLoaderTest, ALanguageLoadsItsFonts) {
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

TEST(AssetPathsTest, AssetPathsFollowFromNamesAndTags) {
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
