#include <filesystem>
#include <iostream>

#include "app/samples/game/GameBundles.h"
#include "app/start/OwnFolder.h"
#include "app/start/Program.h"
#include "engine/Application.h"
#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/device/Bridge.h"
#include "engine/device/Device.h"
#include "engine/net/WebRequest.h"
#include "framework/Framework.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundleManager.h"
#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/Content/QuibStaticContentManager.h"
#include "source/Features/BattleView/Cameras/VadovStudio.h"
#include "source/Features/BattleView/Loading/StageData.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/FixedCampaignModelsService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/RegionSetup.h"
#include "source/Game/Scenes/LutManager.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

static const char* _help = R"(studio SKILL [TARGETS]
Shows a skill on the battle stage again and again, without a battle, on one opponent or several: studio meteor 3
Without a display it ends after three times, and PICTURES=folder saves pictures of the first one.
Without a skill it lists all skills.)";

// Returns the names of the characters in the battle files, with their skills.
static std::map<std::string, std::vector<std::string>> ReadSkills() {
  std::map<std::string, std::vector<std::string>> skills;
  for (const auto& file : std::filesystem::directory_iterator("Assets/data/vadov/characters")) {
    const auto character = Engine::Resources::Read<CharacterImplAsset>(Engine::Files::ReadText(file.path()));
    auto& own = skills[file.path().stem()];
    for (const WeightedCharacterSkill& skill : character->Character.VadovSkill) own.push_back(skill.SkillId);
  }
  return skills;
}

// A catalogue that holds only these characters.
struct Cast {
  ClientServices Services;
  FeatureItemService Features{Services};
  FixedCampaignModelsService Campaigns{Services};
  GameItemService Items{Services, Features, Campaigns};
  GameItemFacade Facade{Items};

  explicit Cast(const std::map<std::string, std::vector<std::string>>& skills) {
    Glidan::ServiceFactory::Instance().RegisterSingleton<GameItemFacade>(Engine::Ref<GameItemFacade>(Facade));
    for (const auto& [name, own] : skills) {
      Client::TCharacter record;
      record.Id = record.Name = name;
      Items.AddClientSideGameItem(MakeItem<GICharacter>(record));
    }
  }
};

static void LoadContent(Engine::Application& app, const std::string& host) {
  const auto wait = [&app](std::function<bool()> isDone) {
    if (!app.FramesUntil(std::move(isDone))) throw Engine::Error("The battle's content can't be loaded.");
  };
  Engine::WebRequest::Route("https://cdn/", host + "/");
  auto& bundles = AssetBundleManager::Instance();
  auto& content = QuibStaticContentManager::Instance();
  content.Initialize();
  wait([&] { return content.IsInitialized(); });
  content.UpdateStaticContent(Versions("1"));
  wait([&] { return content.IsUpToDate() && bundles.IsInitialized(); });
  bundles.UpdateAvailableAssets();
  AssetBundleLoadFacade::AssetLoader().Initialize();
  RegionSetup::Preload();
  wait([] { return RegionSetup::Instance() && VadovDataProviderFactory::GetFactory(); });
}

static void Film(Engine::Application& app, const VadovStudio& studio, const std::string& name) {
  const char* folder = std::getenv("PICTURES");
  app.FramesUntil([&] { return studio.PlayCount() == 1; });
  for (int32_t i = 0; folder && studio.PlayCount() == 1; ++i) {
    Engine::Bridge::Call("Screen.Save", {Engine::Format("{0}/{1}-{2:000}.png", folder, name, i)});
    app.Frames(5);
  }
  app.FramesUntil([&] { return studio.PlayCount() == 4; });
  if (studio.PlayCount() < 4) throw Engine::Error("The skill doesn't end.");
}

static int Play(const Arguments& arguments) {
  const std::string skill = arguments.Words.empty() ? "" : arguments.Words[0];
  const int32_t targetCount = arguments.Words.size() > 1 ? std::atoi(arguments.Words[1].c_str()) : 1;
  ContentHost host;
  PublishBundles(host, "1");
  const std::string folder = LockFreeFolder("build/staged");
  EmptyFolder(folder);  // otherwise the game would use the content of the last run
  Morvent::AddFramework();
  Engine::Application app({.Data = folder, .IsHeadless = !Engine::HasDisplay()});
  app.Start();
  const auto skills = ReadSkills();
  const auto actor = std::ranges::find_if(
      skills, [&](const auto& character) { return std::ranges::count(character.second, skill) > 0; });
  if (actor == skills.end()) {
    std::set<std::string> names;  // several characters may have the same skills
    for (const auto& [name, own] : skills) names.insert(own.begin(), own.end());
    std::string all;
    for (const std::string& one : names) all += " " + one;
    throw Engine::ArgumentError("Choose a skill. Skills:" + all);
  }
  ExplainSilence();
  const Cast cast(skills);
  LoadContent(app, host.Address());

  Engine::Copy(Engine::Resources::Read<Engine::SceneObject>(
      R"({ "type": "Template", "copy": "Assets/Features/BattleView/stage.template" })"));
  Engine::SceneObject::Create("Colours").Add<LutManager>();
  app.Frames(2);
  auto& studio = Engine::SceneObject::Create("Studio").Add<VadovStudio>();
  std::vector<std::string> team{"wall", "mend", "drum"};
  std::erase(team, actor->first);
  team.insert(team.begin(), actor->first);
  studio.CurrentEditingSetUp = {.SkillId = skill,
                                .LeftTeam = team,
                                .RightTeam = {"judge", "storm", "ogre"},
                                .SelectedDefenders = std::vector<bool>(size_t(std::clamp(targetCount, 1, 3)), true)};
  if (Engine::HasDisplay()) return app.Run();
  Film(app, studio, skill);
  return 0;
}

}  // namespace Quib

int main(int count, char** arguments) { return Quib::RunProgram({Quib::_help, &Quib::Play, 2}, count, arguments); }
