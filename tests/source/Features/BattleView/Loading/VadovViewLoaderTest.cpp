// A battle's files, out of bundles that the test has packed.
#include "source/Features/BattleView/Loading/VadovViewLoader.h"

#include "engine/files/Files.h"
#include "framework/Frames/EventProxy.h"
#include "source/Features/BattleView/Animation/SkillManager.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Director/VadovViewConstants.h"
#include "source/Features/BattleView/Effects/PropManager.h"
#include "source/Features/BattleView/Loading/BattleAssets.h"
#include "source/Features/BattleView/Stage/AnimationManager.h"
#include "source/Features/BattleView/Stage/CharacterManager.h"
#include "source/Features/BattleView/Stage/MaestroSceneObject.h"
#include "source/Features/BattleView/Stage/QuibSceneView.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/FixedCampaignModelsService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/RegionSetup.h"
#include "source/Game/Services/ClientServices.h"
#include "tests/support/BundleDevice.h"
#include "tests/support/OneAgainstOne.h"

namespace Quib {
namespace {

BundleDevice::FileTexts Shipped() {
  BundleDevice::FileTexts files{
      {"project.asset",
       R"({ "type": "Project", "Layers": ["Default", "UI", "Character", "VadovAttacker", "VadovDefender",
        "VadovParticle", "VadovParticleMirror"] })"},
      {"stage.scene", R"({ "type": "Scene", "objects": [ { "name": "Stage", "MaestroSceneObject": {
        "_helpersParent": "#Helpers", "_defaultParentTransform": "#Actors", "_attackerHelperSpawner": "#Attackers",
        "_defenderHelperSpawner": "#Defenders" }, "children": [ { "name": "Actors" }, { "name": "Helpers" },
          { "name": "Attackers", "layer": "VadovAttacker", "LineObjectSpawner": { "_first": "#Actors", "_last": "#Actors" } },
          { "name": "Defenders", "layer": "VadovDefender", "LineObjectSpawner": { "_first": "#Actors", "_last": "#Actors" } }
        ] } ] })"},
      {"forest_background.scene", R"({ "type": "Scene", "objects": [ { "name": "Forest" } ] })"}};
  for (const std::string name :
       {"plain_fighter.template", "animation_sequencer/Empty.clip", "animation_sequencer/SequenceAnimator.controller",
        "particles/death_animation.template"}) {
    files["BuiltIn/vadov/" + name] = Engine::Files::ReadText("Assets/BuiltIn/vadov/" + name);
  }
  return files;
}

struct VadovViewLoaderTest : testing::Test {
  BundleDevice Device{Shipped()};
  ClientServices Services;
  FeatureItemService Features{Services};
  FixedCampaignModelsService Campaigns{Services};
  GameItemService Catalogue{Services, Features, Campaigns};
  GameItemFacade CatalogueFacade{Catalogue};
  std::shared_ptr<Battle::VadovModel> Model = Battle::Support::MakeModel({{.Id = "ann"}}, {{.Id = "bob"}});
  std::unique_ptr<QuibVadovView> View;

  void SetUp() override {
    Glidan::ServiceFactory::Instance().RegisterSingleton<GameItemFacade>(Engine::Ref<GameItemFacade>(CatalogueFacade));
    for (const std::string name : {"ann", "bob"}) {
      Client::TCharacter record;
      record.Id = record.Name = name;
      Catalogue.AddClientSideGameItem(MakeItem<GICharacter>(record));
    }
  }
  void Add(const std::string& path, const std::string& text, bool isThere = true) {  // "data/vadov/props/cup.asset"
    const std::string bundle = path.substr(0, path.find('.'));
    Device.Folder.Write("Assets/" + path, text);
    Device.Manifest += (Device.Manifest.empty() ? "\"" : ", \"") + bundle + "\": []";
    Device.AddFile(bundle, {"Assets/" + path}, isThere);
  }
  void Start() {
    Device.Start();
    Engine::Scenes::Load("stage");
    ASSERT_TRUE(Device.App.FramesUntil([&] {
      return Device.Loader().BundleTree() && MaestroSceneObject::Instance() && Engine::Scenes::FindObject("Stage");
    }));
    View = std::make_unique<QuibVadovView>(*MaestroSceneObject::Instance());
  }
  ~VadovViewLoaderTest() override { View = nullptr; }

  Battle::VadovCharacter& Ann() const { return *Model->Team1[0]; }
  // How many seconds the battle has waited for the fighter; negative: the fighter never came.
  double Bring(Battle::VadovCharacter& fighter) {
    const double start = Engine::Time::UnscaledNow();
    const auto coming = Morvent::EventProxy::StartCoroutine(View->Loader->AddCharacter(fighter, 0));
    for (int32_t i = 0; i < 5000 && coming.IsRunning(); ++i) Device.App.Frame();
    return coming.IsRunning() ? -1 : Engine::Time::UnscaledNow() - start;
  }
  Engine::Ref<ISceneObject> On(const Battle::VadovCharacter& fighter) const {
    return View->Objects->GetSceneObject(fighter.UniqueId, /*excludeHelpers=*/true);
  }
};

TEST_F(VadovViewLoaderTest, AFighterIsLoadedWithAllDataOfItsFiles) {
  Add("characters/court/ann/prefabs/ann_1.template", R"({ "type": "Template", "name": "ann" })");
  Add("data/vadov/characters/ann.asset", R"({ "type": "CharacterImplAsset", "Character": {
    "ReactionStates": [ { "Name": "hit", "EyeCurves": [ { "Clip": { "Name": "ouch", "Length": 1,
      "Events": [ { "Function": "SendCommand", "Text": "aim attacker defender; VFX spark DefRef" } ] } } ] },
      { "Name": "Hit" } ],
    "VadovSkill": [ { "SkillId": "blow" } ], "PropOverride": [ { "PropId": "cup", "NewPropId": "jug" } ],
    "PropAnimationOverrides": [ { "PropId": "cup", "States": [ { "StateId": "spill", "Clip": { "Name": "hers" } } ] } ] } })");
  Add("data/vadov/skills/blow.asset", R"({ "type": "SkillImplNew", "Props": ["cup", "plate"],
    "ControlClips": [ { "Name": "first" }, null, { "Name": "second" } ] })");
  Add("data/vadov/props/jug.asset", R"({ "type": "PropImplNew", "Template": { "type": "Template", "name": "jug" },
    "AnimationStates": [ { "State": "spill", "Clip": { "Name": "its" } }, { "State": "stand", "Clip": { "Name": "stand" } } ] })");
  Add("data/vadov/props/plate.asset", R"({ "type": "PropImplNew" })");
  Add("data/vadov/vfxs/spark.asset",
      R"({ "type": "VfxImplNew", "Template": { "type": "Template", "name": "spark" } })");
  Start();
  EXPECT_GE(Bring(Ann()), 0);

  const auto ann = On(Ann());
  ASSERT_TRUE(ann);
  EXPECT_EQ(ann->EngineObject().Name, "ann");
  EXPECT_EQ(ann->Layer(), VadovViewConstants::AttackerSceneLayer());
  EXPECT_EQ(View->Characters->GetCharacterTeam(Ann().UniqueId), Battle::EVadovTeam::Team1);
  const auto* hit = View->Animations->GetAnimation(Ann().UniqueId, "hit");
  ASSERT_TRUE(hit && hit->size() == 1) << "the first of that name counts";
  EXPECT_EQ((*hit)[0]->Name, "ouch");

  const auto skill = View->Skills->GetSkillInfo(Ann().UniqueId, "blow");
  ASSERT_TRUE(skill);
  std::string clips, props;
  for (const auto& clip : skill->ControlClips) clips += clip->Name + " ";
  EXPECT_EQ(clips, "first second Empty Empty Empty ");
  for (const auto& [name, prop] : skill->UsedProps) props += name + " is " + prop.Id + " ";
  ASSERT_EQ(props, "cup is jug ") << "the plate has no template";
  const auto& moves = skill->UsedProps.at("cup").PropAnimations;
  EXPECT_EQ(moves.at("spill")[0]->Name + " " + moves.at("stand")[0]->Name, "hers stand");
  EXPECT_TRUE(View->Props->IsProp("jug"));
  EXPECT_TRUE(Device.App.FramesUntil([&] { return bool(View->Objects->GetSceneObject("spark", true)); }));
}

// Each file of a fighter is missing, of another class, damaged or never comes.
TEST_F(VadovViewLoaderTest, AFighterWithMissingFilesStillFights) {
  const std::string character =
      R"({ "type": "CharacterImplAsset", "Character": { "VadovSkill": [ { "SkillId": "blow" } ] } })";
  Add("characters/court/ann/prefabs/ann_1.template", R"({ "type": "Material" })");
  Add("data/vadov/characters/ann.asset", character);
  Add("data/vadov/skills/blow.asset", "{ \"type\": \"Skill");
  Add("characters/court/bob/prefabs/bob_1.template", R"({ "type": "Template", "name": "bob" })", /*isThere=*/false);
  Start();
  EXPECT_GE(Bring(Ann()), 0);
  ASSERT_TRUE(On(Ann()));
  EXPECT_EQ(On(Ann())->EngineObject().Name, "fighter");
  EXPECT_TRUE(View->Skills->GetSkillInfo(Ann().UniqueId, "blow"));

  Battle::VadovCharacter& bob = *Model->Team2[0];
  const double waited = Bring(bob);
  EXPECT_GE(waited, 0);
  EXPECT_LT(waited, BattleAssets::Patience + 1);
  ASSERT_TRUE(On(bob));
  EXPECT_EQ(On(bob)->Layer(), VadovViewConstants::DefenderSceneLayer());
}

TEST_F(VadovViewLoaderTest, AMissingBackgroundIsReplacedByTheForest) {
  Start();
  View->Loader->SetRegion("moon");
  EXPECT_TRUE(View->Busy.IsBusy());
  EXPECT_TRUE(Device.App.FramesUntil([&] { return !View->Busy.IsBusy(); }));
  EXPECT_TRUE(Engine::Scenes::FindObject("Forest"));
  View->Loader->SetRegion("moon");
  EXPECT_FALSE(View->Busy.IsBusy()) << "it is there";
}

TEST_F(VadovViewLoaderTest, ABackgroundStillLoadingIsRemovedWithTheBattle) {
  Add("data/RegionSetup.asset",
      R"({ "type": "RegionSetup", "_regions": [ { "RegionName": "moon", "RegionId": "moon" } ],
    "_vadovRegions": [ { "BackgroundSceneName": "craters", "RelatedRegions": [ { "RegionId": "moon" } ] } ] })");
  Add("scenes/vadov/craters.scene", R"({ "type": "Scene", "objects": [ { "name": "Moon" } ] })");
  Start();
  RegionSetup::Preload();
  ASSERT_TRUE(Device.App.FramesUntil([] { return bool(RegionSetup::Instance()); }));
  for (const int32_t framesOfBattle : {0, 1, 2, 50}) {
    View->Loader->SetRegion("moon");
    Device.App.Frames(framesOfBattle);
    if (framesOfBattle == 50) EXPECT_TRUE(Engine::Scenes::FindObject("Moon"));
    View = nullptr;
    Device.App.Frames(50);
    EXPECT_FALSE(Engine::Scenes::FindObject("Moon")) << framesOfBattle;
    View = std::make_unique<QuibVadovView>(*MaestroSceneObject::Instance());
  }
}

}  // namespace
}  // namespace Quib
