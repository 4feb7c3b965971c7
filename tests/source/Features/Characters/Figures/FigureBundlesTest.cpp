// Characters out of bundles that the test has packed. A character's voice lives as long as any figure with that look.
#include "source/Features/Characters/Figures/VoiceOverLoader.h"

#include "source/Features/Characters/Figures/CharacterObjectFactoryUnlock.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/FixedCampaignModelsService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/BundleDevice.h"

namespace Quib {
namespace {

// Makes figures from small templates and watches which voices exist. The voices are the children
// of one shared holder, so their names show what is loaded at the moment.
struct FigureBundlesTest : testing::Test {
  using Handle = CharacterObjectFactoryBase::Handle;

  BundleDevice Device;
  ClientServices Services;
  FeatureItemService Features{Services};
  FixedCampaignModelsService Campaigns{Services};
  GameItemService Catalogue{Services, Features, Campaigns};
  GameItemFacade CatalogueFacade{Catalogue};

  void SetUp() override {
    Glidan::ServiceFactory::Instance().RegisterSingleton<GameItemFacade>(Engine::Ref<GameItemFacade>(CatalogueFacade));
    for (const std::string name : {"ember", "frost", "judge"}) {
      Client::TCharacter record;
      record.Id = record.Name = name;
      Catalogue.AddClientSideGameItem(MakeItem<GICharacter>(record));
      Add("characters/element/" + name + "/prefabs/" + name + "_1", name);
      // The prefix tells a voice from a figure, whose template carries the bare name.
      Add("data/vo/" + name + "_vo", "voice of " + name);
    }
    // Two damaged looks for ember: text that breaks off, and a valid file that holds a material
    // instead of a template.
    AddFile("characters/element/ember/prefabs/ember_2", "{ \"type\": \"Temp");
    AddFile("characters/element/ember/prefabs/ember_3", R"({ "type": "Material" })");
    // Starts only now because the manifest grows with each added file.
    Device.Start();
    ASSERT_TRUE(Device.App.FramesUntil([&] { return Device.Loader().BundleTree() != nullptr; }));
  }
  void Add(const std::string& bundle, const std::string& name) {
    AddFile(bundle, R"({ "type": "Template", "name": ")" + name + "\" }");
  }
  void AddFile(const std::string& bundle, const std::string& text) {
    const std::string file = "Assets/" + bundle + ".template";
    Device.Folder.Write(file, text);
    Device.Manifest += (Device.Manifest.empty() ? "\"" : ", \"") + bundle + "\": []";
    Device.AddFile(bundle, {file});
  }
  // Makes a figure in its first look and doesn't ask to be told when it is shown. The figure lasts
  // as long as the returned handle, unless it is freed earlier.
  static Handle Make(const std::string& name) {
    return The<CharacterObjectFactoryUnlock>()->BuildCharacter(name, {}, {}, 0, 1);
  }
  static std::string Voices() {  // by name: whose bundle is read first may differ
    // A multiset keeps duplicates, so a voice that was loaded twice would appear twice.
    std::multiset<std::string> names;
    for (const auto* voice : The<VoiceOverHolder>()->Owner().Children()) names.insert(voice->Name);
    std::string voices;
    for (const std::string& name : names) voices += name + ", ";
    return voices;
  }
  // Waits for the expected voices but returns the actual ones. If they never match, the failed
  // comparison shows what was there.
  std::string WaitForVoices(const std::string& expected) {
    Device.App.FramesUntil([&] { return usleep(100), Voices() == expected; });  // bundles take real time
    return Voices();
  }
};
// A macro instead of a function, so that a failure is reported at the line of the test.
#define EXPECT_VOICES(expected) EXPECT_EQ(WaitForVoices(expected), expected)

TEST_F(FigureBundlesTest, FiguresShareABundleUntilTheLastOneIsFreed) {
  Handle first = Make("ember"), second = Make("ember"), frost = Make("frost");
  EXPECT_VOICES("voice of ember, voice of frost, ");
  first = nullptr;
  // The second ember still uses the voice, so it has to stay.
  EXPECT_VOICES("voice of ember, voice of frost, ");
  // Freeing a figure releases its voice at once, though the handle still exists.
  frost->Free();
  EXPECT_VOICES("voice of ember, ");
  second = nullptr;
  EXPECT_VOICES("");
  // The voice has to be loadable again after it was removed with its last figure.
  first = Make("ember");
  EXPECT_VOICES("voice of ember, ");
}

TEST_F(FigureBundlesTest, AFigureFreedWhileLoadingReleasesOnlyItsOwnVoice) {
  const Handle stays = Make("ember");
  for (int32_t frames = 0; frames < 6; ++frames) {
    // Both handles are dropped at the end of each round, after 0 to 5 frames, so that loading is
    // interrupted at different stages. The ember that stays has to keep its voice, while no voice
    // of frost may be left behind.
    const Handle gone = Make("ember"), alone = Make("frost");
    Device.App.Frames(frames);
  }
  const Handle last = Make("judge");  // bundles load in order, so the earlier ones are loaded by then
  EXPECT_VOICES("voice of ember, voice of judge, ");
}

TEST_F(FigureBundlesTest, AMissingOrDamagedTemplateIsReported) {
  std::string responses;
  // Keeps each figure until the end, so that none is freed before its answer comes. It is declared
  // after responses, which the callbacks write to, so the figures go first.
  std::vector<Handle> figures;
  for (const int32_t skin : {1, 2, 3}) {
    figures.push_back(The<CharacterObjectFactoryUnlock>()->BuildCharacter(
        "ember", [&](const Handle& shown) { responses += shown ? "figure " : "none "; }, {}, 0, skin));
    // Each answer ends in a space and the looks are numbered from 1, so the look's number is also
    // the number of answers expected so far.
    ASSERT_TRUE(Device.App.FramesUntil([&] { return std::ranges::count(responses, ' ') == skin; }));
  }
  EXPECT_EQ(responses, "figure none none ");
}

}  // namespace
}  // namespace Quib
