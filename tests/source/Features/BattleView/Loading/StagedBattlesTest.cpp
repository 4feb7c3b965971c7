// Random battles among all the sample's characters on the real stage. At each turn of the player, every fighter must be
// in the right place, with the right look and the health that the rules say; and no battle may get stuck.
#include <malloc.h>

#include <random>

#include "engine/assets/Resources.h"
#include "engine/files/Files.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/BattleInstance.h"
#include "source/Battle/BattleUtils.h"
#include "source/Battle/Program/BattleDataFolder.h"
#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Features/BattleView/BattleInputMessages.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Director/VadovMaestro.h"
#include "source/Features/BattleView/Effects/FighterMaterials.h"
#include "source/Features/BattleView/Effects/PropSceneObject.h"
#include "source/Features/BattleView/Effects/VfxSceneObject.h"
#include "source/Features/BattleView/NewVadovFacade.h"
#include "source/Features/BattleView/Stage/AnimationManager.h"
#include "source/Features/BattleView/Stage/FollowerComponent.h"
#include "source/Features/BattleView/Stage/MaestroSceneObject.h"
#include "source/Features/BattleView/Stage/QuibSceneView.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Features/BattleView/StatusBarMessages.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/FixedCampaignModelsService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/RegionSetup.h"
#include "source/Game/Services/ClientServices.h"
#include "tests/support/BundleDevice.h"

namespace Quib {
namespace {

struct StagedBattlesTest : testing::Test {
  TestFolder Folder;
  Engine::Application App{{.Data = Folder.Path}};
  ClientServices Services;
  FeatureItemService Features{Services};
  FixedCampaignModelsService Campaigns{Services};
  GameItemService Catalogue{Services, Features, Campaigns};
  GameItemFacade CatalogueFacade{Catalogue};
  const Battle::BattleDataFolder Data{"Assets/Samples/battle"};
  Engine::Ref<Engine::SceneObject> StageTemplate;
  std::string Problems;
  std::mt19937 Random;
  uint32_t BrokenFiles = 0;             // percent
  std::map<std::string, int32_t> Bars;  // the health that each one shows

  void SetUp() override {
    Morvent::AddFramework();
    App.Start();
    AssetBundleQueueManager::Instance().PauseDownloads();
    ASSERT_TRUE(App.FramesUntil([] { return AssetBundleManager::Instance().IsInitialized(); }));
    Glidan::ServiceFactory::Instance().RegisterSingleton<GameItemFacade>(Engine::Ref<GameItemFacade>(CatalogueFacade));
    for (const std::string& name : Data.GetCharacters()) {
      Client::TCharacter record;
      record.Id = record.Name = name;
      Catalogue.AddClientSideGameItem(MakeItem<GICharacter>(record));
    }
    PutContentOnDevice();
    RegionSetup::Preload();
    ASSERT_TRUE(App.FramesUntil([] { return bool(RegionSetup::Instance()); }));
  }
  void PutContentOnDevice() {
    std::vector<BundleEntryRef> catalog;
    const auto add = [&](const std::string& bundle, const std::string& file) {
      const std::string path = BundleDevice::AssetBundlePath(bundle);
      const bool mayBreak = file.starts_with("Assets/characters") || file.starts_with("Assets/data/vadov");
      const bool isBroken = mayBreak && Random() % 100 < BrokenFiles;
      if (isBroken && Random() % 2) return;  // the file is missing everywhere
      Engine::Bundle::Pack(path, {isBroken ? "Assets/project.asset" : file});
      const uint32_t check = Engine::Crc32OfFile(path);
      catalog.push_back(std::make_shared<BundleEntry>(bundle, check, check, "hash"));
      catalog.back()->Status = BundleEntry::Statuses::OptionalContent;
      BundleDevice::Files().AddFile(catalog.back(), true);
    };
    std::string names;
    for (const char* folder : {"Assets/characters", "Assets/data"}) {
      for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        const std::string path = file.path().generic_string();
        const std::string ending = file.path().extension();  // the others are found where they lie
        if (ending != ".asset" && (ending != ".template" || !path.ends_with("_1.template"))) continue;
        const std::string bundle = AssetBundlePaths::AssetPathToBundleName(path);
        names += (names.empty() ? "\"" : ", \"") + bundle + "\": []";
        add(bundle, path);
      }
    }
    const std::string manifest = Engine::Device().CacheFolder + "/AssetBundleManifest.asset";
    Engine::Files::Write(manifest, R"({ "type": "BundleManifest", "Bundles": { )" + names + " } }");
    add("android", manifest);
    AssetBundleManager::Instance().HandleContent(catalog);
    BundleDevice::Loader().Initialize();
  }

  // Checks that every living fighter stands in the right place and side, and that nothing of the last attack is left.
  void CheckFighters(QuibVadovView& view, const Battle::VadovModel& model) {
    for (const Battle::VadovCharacter* character : model.AllCharacters) {
      const auto fighter = view.Objects->GetSceneObject(character->UniqueId, /*excludeHelpers=*/true);
      if (!fighter) {
        Problems += character->UniqueId + " is missing\n";
        continue;
      }
      const Engine::SceneObject& object = fighter->EngineObject();
      const auto follower = object.Find<FollowerComponent>();
      const auto home = follower->GetDefaultHelper();
      if (!character->IsAlive()) continue;
      const float distance = (object.Position() - home->Owner().Position()).Length();
      if (!object.IsActive()) Problems += character->UniqueId + " is hidden\n";
      if (distance > 0.01f) {
        Problems += Engine::Format("{0} stands {1:0.##} from its place\n", character->UniqueId, distance);
      }
      if (fighter->Layer() != home->SceneObject().Layer()) Problems += character->UniqueId + " is on the other side\n";
    }
    for (const PropSceneObject* prop : Engine::Scenes::FindAll<PropSceneObject>()) {
      const auto place = prop->Owner().Find<FollowerComponent>()->TargetHelper();
      if (!place || place->Type() != EHelper::Hidden) Problems += prop->Identifier() + " is still there\n";
    }
  }

  void CompareBars(const Battle::VadovModel& model) {
    for (const Battle::VadovCharacter* character : model.AllCharacters) {
      const int32_t health = character->Stats.Health.CurrentValue();
      if (character->IsAlive() && Bars[character->UniqueId] != health) {
        Problems +=
            Engine::Format("{0} has {1} and shows {2}\n", character->UniqueId, health, Bars[character->UniqueId]);
      }
    }
  }

  // Checks, some time after the last attack, that fighters without effects look normal, and that no effect plays if
  // none lasts.
  void CheckAtRest(const QuibVadovView& view, const Battle::VadovModel& model) {
    bool hasLastingEffects = false;
    for (const Battle::VadovCharacter* character : model.AllCharacters) {
      const auto& lasting = character->ActiveEffects;
      const bool isHimself = lasting.begin() == lasting.end();
      if (!isHimself) hasLastingEffects = true;
      if (!character->IsAlive() || !isHimself) continue;
      const Engine::SceneObject& object =
          view.Objects->GetSceneObject(character->UniqueId, /*excludeHelpers=*/true)->EngineObject();
      const auto* idle = view.Animations->GetAnimation(character->UniqueId, "idle");
      const auto clips = object.Find<Engine::Animator>()->CurrentClips();
      if (idle && (clips.empty() || clips.back()->Name != idle->front()->Name)) {
        Problems += character->UniqueId + " does " + (clips.empty() ? "nothing" : clips.back()->Name) + "\n";
      }
      for (const auto& material : FighterMaterials(object)) {
        const bool isWhole = !material->Has("_CutAmount") || material->Get<float>("_CutAmount") == 1;
        const std::string shader = material->Shader ? material->Shader->Name : "";
        if (!isWhole || shader.find("Ice") != std::string::npos) {
          Problems += character->UniqueId + " still looks changed\n";
          break;
        }
      }
    }
    if (hasLastingEffects) return;
    for (const VfxSceneObject* effect : Engine::Scenes::FindAll<VfxSceneObject>()) {
      if (effect->Owner().IsActiveInScene()) Problems += effect->Owner().Name + " still plays\n";
    }
  }

  // Taps some fighters, then all skills in a random order. The first one that can be used is accepted.
  void TapAtRandom(const Battle::VadovModel& model) {
    std::vector<std::string> skills;
    for (const Battle::VadovCharacter* character : model.AllCharacters) {
      if (Random() % 2) Morvent::MessageRouter::RaiseMessage(OnSelectedCharacter{character->UniqueId});
      for (const Battle::ISkill* skill : character->ActiveSkills()) skills.emplace_back(skill->Id);
    }
    std::ranges::shuffle(skills, Random);
    for (const std::string& skill : skills) Morvent::MessageRouter::RaiseMessage(OnSelectedSkill{skill});
  }

  void Fight(const Battle::BattleData& data, bool isByHand) {
    const std::shared_ptr<Battle::BattleInstance> battle = Battle::BattleUtils::CreateBattleInstance(data);
    if (!StageTemplate) {
      StageTemplate = Engine::Resources::Read<Engine::SceneObject>(
          R"({ "type": "Template", "copy": "Assets/Features/BattleView/stage.template" })");
    }
    auto& stage = Engine::Copy(StageTemplate);
    App.Frames(2);
    {
      QuibVadovView view(*stage.Find<MaestroSceneObject>());
      VadovMaestro director(battle, view);
      The<NewVadovFacade>()->VadovView = view;
      bool isRequested = false;
      const Engine::Callback<void(const WaitingSkillSelection&)> look = [&](const auto&) {
        CheckFighters(view, *battle->VadovModel);
        CompareBars(*battle->VadovModel);
        isRequested = true;
      };
      Morvent::MessageRouter::AddListener<WaitingSkillSelection>(look);
      Bars.clear();
      const Engine::Callback<void(const HealthStatusBarMessage&)> fill = [this](const auto& bar) {
        Bars[bar.SceneObject->Identifier()] = bar.Current;
      };
      const Engine::Callback<void(const ActivateStatusBarMessage&)> revive = [this](const auto& bar) {
        Bars[bar.SceneObject->Identifier()] = bar.CurrentHealth;
      };
      Morvent::MessageRouter::AddListener<HealthStatusBarMessage>(fill);
      Morvent::MessageRouter::AddListener<ActivateStatusBarMessage>(revive);
      Morvent::MessageRouter::RaiseMessage(
          VadovMaestroInitializationFinishedMessage{director, &*battle->VadovModel, view});
      Morvent::MessageRouter::RaiseMessage(OnAutoBattleButtonClick{!isByHand});
      bool isOver = false;
      const Engine::Callback<void(const EndMatchMessage&)> end = [&isOver](const auto&) { isOver = true; };
      Morvent::MessageRouter::AddListener<EndMatchMessage>(end);
      const float frame = float(1 + Random() % 4) / 40;
      for (int32_t i = 0; i < 60'000 && !isOver; ++i) {
        App.Frame(frame);
        if (!isByHand || !std::exchange(isRequested, false)) continue;
        for (float rest = 0; rest < 2; rest += frame) App.Frame(frame);
        CheckAtRest(view, *battle->VadovModel);
        TapAtRandom(*battle->VadovModel);
      }
      if (!isOver) Problems += "it never ends\n";
      CompareBars(*battle->VadovModel);
      Morvent::MessageRouter::RemoveListener<HealthStatusBarMessage>(fill);
      Morvent::MessageRouter::RemoveListener<ActivateStatusBarMessage>(revive);
      Morvent::MessageRouter::RemoveListener<WaitingSkillSelection>(look);
      Morvent::MessageRouter::RemoveListener<EndMatchMessage>(end);
    }
    Engine::Destroy(stage);
    App.Frames(2);
    for (const BaseSceneObject* object : Engine::Scenes::FindAll<BaseSceneObject>(/*inactiveToo=*/true)) {
      Problems += object->Owner().Name + " is left behind\n";
    }
  }
};

TEST_F(StagedBattlesTest, AllFightersAreInPlaceWheneverInputIsRequested) {
  const Battle::SampleBattles battles(Data);
  const int32_t count = std::getenv("LONG_RUNS") ? 1000 : 40;
  for (int32_t seed = 0; seed < count; ++seed) {
    Problems.clear();
    Random.seed(uint32_t(seed));
    Fight(battles.Make(seed), /*isByHand=*/seed % 2 == 0);
    ASSERT_EQ(Problems, "") << "battle " << seed;
  }
}

// Listeners and routines that outlive their battle would show as memory, too.
TEST_F(StagedBattlesTest, ABattleDoesNotLeakMemory) {
  const Battle::SampleBattles battles(Data);
  const auto fight = [&](int32_t times) {
    for (int32_t i = 0; i < times; ++i) {
      Random.seed(1);
      Fight(battles.Make(1), /*isByHand=*/false);
    }
    Engine::Log::Clear();
    Engine::Resources::ReleaseUnused();  // as between two scenes
    App.Frames(2);
    return mallinfo2().uordblks;
  };
  const size_t before = fight(5);  // everything that they share is loaded now
  EXPECT_LT(fight(10), before + 10'000);
  EXPECT_EQ(Problems, "");
}

struct BrokenContentTest : StagedBattlesTest {
  BrokenContentTest() { BrokenFiles = 30; }
};

TEST_F(BrokenContentTest, ABattleWithMissingContentRunsToItsEnd) {
  const Battle::SampleBattles battles(Data);
  for (int32_t i = 0; i < 8; ++i) Fight(battles.Make(int32_t(Random() % 1000)), /*isByHand=*/false);
  EXPECT_EQ(Problems, "");
}

}  // namespace
}  // namespace Quib
