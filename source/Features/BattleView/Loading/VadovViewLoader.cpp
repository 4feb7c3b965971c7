#include "source/Features/BattleView/Loading/VadovViewLoader.h"

#include <algorithm>
#include <sstream>

#include "engine/assets/Resources.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/Scenes/GameObjectUtils.h"
#include "source/Battle/Model/VadovCharacter.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Features/BattleView/Animation/AnimationCommand.h"
#include "source/Features/BattleView/Animation/SkillManager.h"
#include "source/Features/BattleView/BossMusicStorage.h"
#include "source/Features/BattleView/Cameras/CameraShakePresets.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Director/VadovViewConstants.h"
#include "source/Features/BattleView/Effects/PropManager.h"
#include "source/Features/BattleView/Effects/SpecialBuffVfxMapperAsset.h"
#include "source/Features/BattleView/Effects/VfxManager.h"
#include "source/Features/BattleView/Feedback/BattleEffectFeedbackAsset.h"
#include "source/Features/BattleView/Hud/VadovVfxIconConfig.h"
#include "source/Features/BattleView/Loading/VadovSpecialBuffVfxIconStorage.h"
#include "source/Features/BattleView/Stage/AnimationManager.h"
#include "source/Features/BattleView/Stage/CharacterManager.h"
#include "source/Features/BattleView/Stage/MaestroSceneObject.h"
#include "source/Features/BattleView/TextFeedbackMessages.h"
#include "source/Features/Characters/Figures/EyeAnimationComponent.h"
#include "source/Game/BattleData/SpecialBuffVfxDependenciesAsset.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/BattleData/VadovSkillDataProvider.h"
#include "source/Game/Catalogue/RegionSetup.h"
#include "source/Game/Scenes/VadovAmbianceStorage.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::EventProxy;
using Paths = AssetBundlePaths;

static constexpr const char* _defaultRegion = "forest";
static constexpr const char* _builtInBackground = "forest_background";  // the background of the default region

static Engine::Wait UntilTrueOrLate(std::function<bool()> holds) {
  return Engine::Until([holds = std::move(holds), end = Engine::Time::UnscaledNow() + BattleAssets::Patience] {
    return holds() || Engine::Time::UnscaledNow() >= end;
  });
}

VadovViewLoader::~VadovViewLoader() {
  if (_skillData) _skillData->UnloadSpecialBuffVfxDependencies();
  for (const auto& figure : _figures) figure->Free();
  for (const std::string& scene : _backgrounds) {
    if (Engine::Scenes::Find(scene)) Engine::Scenes::Unload(scene);
    if (scene != _builtInBackground) AssetBundleLoadFacade::AssetLoader().FreeScene(scene);
  }
}

// ---- A fighter

Engine::Routine VadovViewLoader::AddCharacter(Engine::Ref<Battle::VadovCharacter> character, int32_t teamOrder) {
  const auto load =
      _view.Assets->Load<CharacterImplAsset>(Paths::CHARACTER_VADOV_DATA_LOCAL_PATH + character->Name + ".asset");
  Model model;
  co_await BuildModel(character, &model);
  const Engine::Ref<CharacterImplAsset> data = co_await load;
  const CharacterImpl impl = data ? data->Character : CharacterImpl();
  Enter(*character, teamOrder, *model, impl);

  std::vector<Engine::RoutineHandle> coming;
  for (const WeightedCharacterSkill& skill : impl.VadovSkill) {
    coming.push_back(EventProxy::StartCoroutine(AddSkill(character->UniqueId, data, skill.SkillId)));
  }
  std::vector<std::string> skillIds;
  for (const Battle::ISkill* skill : character->ActiveSkills()) skillIds.emplace_back(skill->Id);
  for (const Battle::ISkill* skill : character->PassiveSkills()) skillIds.emplace_back(skill->Id);
  coming.push_back(EventProxy::StartCoroutine(AddSpecialBuffs(std::move(skillIds))));
  for (const Engine::RoutineHandle& part : coming) co_await part;
}

// If a character's model can't be loaded, a plain figure replaces it.
Engine::Routine VadovViewLoader::BuildModel(Engine::Ref<Battle::VadovCharacter> character, Model* model) {
  const bool isAttacker = character->Team == Battle::EVadovTeam::Team1;
  const int32_t layer =
      isAttacker ? VadovViewConstants::AttackerSceneLayer() : VadovViewConstants::DefenderSceneLayer();
  const auto isLoaded = std::make_shared<bool>(false);
  const auto figure = _factory.BuildCharacter(
      character->GameItemId(), [isLoaded](const CharacterObjectFactory::Handle&) { *isLoaded = true; },
      FigurePlace{_view.Root->DefaultParentTransform()}, layer);
  co_await UntilTrueOrLate([isLoaded] { return *isLoaded; });
  if (*isLoaded) *model = figure->Instance();
  if (*model) {
    _figures.push_back(figure);
    co_return;
  }
  figure->Free();
  const auto plain = Engine::Resources::Load<Engine::SceneObject>("vadov/plain_fighter");
  *model = Engine::Copy(plain, _view.Root->DefaultParentTransform());
  Morvent::GameObjectUtils::SetLayerRecursive(**model, layer);
  CharacterObjectFactory::MakeFighter(**model);
}

void VadovViewLoader::Enter(const Battle::VadovCharacter& character, int32_t teamOrder, Engine::SceneObject& model,
                            const CharacterImpl& impl) {
  AnimationStates states;
  std::vector<ClipEyePair> eyes;
  for (const auto* group : {&impl.ReactionStates, &impl.SkillStates, &impl.IdleStates}) {
    for (const NamedClips& state : *group) {
      states.try_emplace(state.Name, state.AllClips());
      std::ranges::copy(state.EyeCurves, std::back_inserter(eyes));
      EventProxy::StartCoroutine(LoadClipDependencies(state.AllClips()));  // not waited for: they are short and many
    }
  }
  if (const auto eyeAnimation = model.Find<EyeAnimationComponent>()) eyeAnimation->SetCustomAnimationData(eyes);

  const std::string& id = character.UniqueId;
  auto& actor = *model.Find<SceneActor>();
  _view.Characters->AddCharacter(character.Team, teamOrder, id, actor);
  _view.Animations->RegisterAnimationStates(id, std::move(states));
  _view.Animations->SetDefaultAnim(id, VadovViewConstants::AnimStateIdle);
  Morvent::MessageRouter::RaiseMessage(InitializeTextFeedbackMessage{actor});
}

// ---- A fighter's skills

Engine::Routine VadovViewLoader::AddSkill(std::string fighterId, Engine::Ref<CharacterImplAsset> fighter,
                                          std::string skillId) {
  const auto skill = co_await _view.Assets->Load<SkillImplNew>(Paths::VadovSkillsDataLocalPath + skillId + ".asset");
  const auto info = std::make_shared<SkillInfo>();
  info->VadovId = skillId;
  info->VadovName = skill ? skill->Name : skillId;
  if (skill) {
    std::ranges::copy_if(skill->ControlClips, std::back_inserter(info->ControlClips),
                         [](const auto& clip) { return bool(clip); });
    std::vector coming{EventProxy::StartCoroutine(LoadClipDependencies(info->ControlClips))};
    for (const std::string& propId : std::vector(skill->Props)) {
      PropData prop;
      co_await AddProp(fighter, propId, &prop);
      if (!prop.PropTemplate) continue;
      for (const auto& [state, clips] : prop.PropAnimations) {
        coming.push_back(EventProxy::StartCoroutine(LoadClipDependencies(clips)));
      }
      info->UsedProps[propId] = std::move(prop);
    }
    for (const Engine::RoutineHandle& part : coming) co_await part;
  }
  // The empty clips give the last hit's effects time to begin before the skill counts as finished.
  if (const auto pause = Engine::Resources::Load<Engine::Clip>("vadov/animation_sequencer/Empty")) {
    info->ControlClips.insert(info->ControlClips.end(), 3, pause);
  }
  _view.Skills->RegisterCharacterSkill(fighterId, info);
}

// Returns the fighter's own animations for a prop, searched by these names in turn. Null: only the prop's own
// animations exist.
static const PropPair* FindMoves(const CharacterImpl& fighter, const std::string& replacedId, const std::string& name) {
  const auto replaced = std::ranges::find(fighter.PropOverride, name, &PropOverride::NewPropId);
  const std::string other = replaced == fighter.PropOverride.end() ? "" : replaced->PropId;
  for (const std::string& id : {replacedId, name, other}) {
    const auto moves = std::ranges::find(fighter.PropAnimationOverrides, id, &PropPair::PropId);
    if (!id.empty() && moves != fighter.PropAnimationOverrides.end()) return &*moves;
  }
  return nullptr;
}

// Loads a prop of a skill, or the one with which the fighter replaces it.
Engine::Routine VadovViewLoader::AddProp(Engine::Ref<CharacterImplAsset> fighter, std::string propId, PropData* prop) {
  const CharacterImpl& impl = fighter->Character;
  const auto replacement = std::ranges::find(impl.PropOverride, propId, &PropOverride::PropId);
  const bool isReplaced = replacement != impl.PropOverride.end();
  const std::string id = isReplaced ? replacement->NewPropId : propId;
  const auto data = co_await _view.Assets->Load<PropImplNew>(Paths::VadovPropsDataLocalPath + id + ".asset");
  if (!data || !data->Template) co_return;
  *prop = {id, data->Template, {}};
  for (const PropAnimationNew& own : data->AnimationStates) prop->PropAnimations[own.State] = {own.Clip};
  if (const PropPair* moves = FindMoves(fighter->Character, isReplaced ? propId : "", data->Name)) {
    for (const StatePair& state : moves->States) prop->PropAnimations[state.StateId] = {state.Clip};
  }
  _view.Props->AddPropTemplate(id, data->Template);
}

// ---- Effects, icons and moods

Engine::Routine VadovViewLoader::LoadClipDependencies(Clips clips) {
  std::vector<Engine::RoutineHandle> coming;
  for (const auto& clip : clips) {
    if (!clip) continue;
    for (const Engine::ClipEvent& event : clip->Events) {
      for (const auto& command : AnimationCommand::Parse(event.Text)) {
        if (command.size() < 2) continue;
        const auto isCalled = [&](const char* word) { return Engine::CompareText(command[0], word, true) == 0; };
        if (isCalled("vfx")) coming.push_back(EventProxy::StartCoroutine(AddVfx(command[1], "")));
        if (isCalled("ambiance")) coming.push_back(EventProxy::StartCoroutine(AddAmbiance(command[1])));
        if (isCalled("camerashake")) co_await _view.Assets->Load<VadovCameraShakeSetup>(VadovCameraShakeSetup::Path);
      }
    }
  }
  for (const Engine::RoutineHandle& part : coming) co_await part;
}

Engine::Routine VadovViewLoader::AddVfx(std::string vfxId, std::string assetPath) {
  if (!_requestedAssets.insert("vfx " + vfxId).second) co_return;
  const auto vfx = co_await (assetPath.empty() ? _vfxLoader.LoadVfx(vfxId) : _vfxLoader.LoadSpecialBuffVfx(assetPath));
  if (vfx) _view.Effects->AddVfxTemplate(vfxId, *vfx);
}

Engine::Routine VadovViewLoader::AddIcon(std::string iconName, std::string assetPath) {
  if (assetPath.empty() || !_requestedAssets.insert("icon " + iconName).second) co_return;
  const auto icon = co_await _view.Assets->Load<VadovVfxIconConfigAsset>(assetPath);
  if (!icon) co_return;
  The<VadovSpecialBuffVfxIconStorage>()->AddIconVfxConfig(
      iconName, std::make_shared<VadovVfxIconConfig>(icon->VadovVfxIconConfig));
}

Engine::Routine VadovViewLoader::AddAmbiance(std::string ambiance) {
  const std::string name = AmbianceConfigDataAsset::KeyOf(ambiance);
  if (!_requestedAssets.insert("ambiance " + name).second) co_return;
  const auto mapper = co_await _view.Assets->Load<SpecialBuffVfxMapperAsset>(SpecialBuffVfxMapperAsset::Path);
  const std::string path = mapper ? mapper->GetAmbianceAssetPath(name) : "";
  if (path.empty()) co_return;
  const auto config = co_await _view.Assets->Load<AmbianceConfigDataAsset>(path);
  if (config) The<VadovAmbianceStorage>()->AddAmbianceConfig(name, config);
}

std::vector<SpecialBuffVFXDependency> VadovViewLoader::SpecialBuffsOf(const std::vector<std::string>& skillIds) {
  const auto data = VadovDataProviderFactory::GetFactory();
  _skillData = data ? std::dynamic_pointer_cast<VadovSkillDataProvider>(data->GetSkillDataProvider()) : nullptr;
  if (!_skillData) return {};
  const auto asset = _skillData->LoadSpecialBuffVfxDependencies();
  if (!asset) {
    Engine::Log::Error(
        "The battle continues without the effects of special buffs, because their list can't be loaded.");
    return {};
  }
  std::vector<SpecialBuffVFXDependency> found;
  std::ranges::copy_if(asset->Dependencies, std::back_inserter(found), [&](const SpecialBuffVFXDependency& buff) {
    return std::ranges::find(skillIds, buff.SkillId) != skillIds.end();
  });
  return found;
}

Engine::Routine VadovViewLoader::AddSpecialBuffs(std::vector<std::string> skillIds) {
  const auto buffs = SpecialBuffsOf(skillIds);
  if (buffs.empty()) co_return;
  const auto mapper = co_await _view.Assets->Load<SpecialBuffVfxMapperAsset>(SpecialBuffVfxMapperAsset::Path);
  if (!mapper) co_return;
  std::vector<Engine::RoutineHandle> coming;
  for (const SpecialBuffVFXDependency& buff : buffs) {
    for (const std::string& vfx : buff.VfxNames) {
      const std::string path = mapper->GetVfxAssetPath(vfx);
      if (!path.empty()) coming.push_back(EventProxy::StartCoroutine(AddVfx(vfx, path)));
    }
    for (const auto* icons : {&buff.IconNames, &buff.SideIconNames}) {
      for (const std::string& icon : *icons) {
        coming.push_back(EventProxy::StartCoroutine(AddIcon(icon, mapper->GetIconAssetPath(icon))));
      }
    }
    for (const std::string& ambiance : buff.AmbianceNames) {
      coming.push_back(EventProxy::StartCoroutine(AddAmbiance(ambiance)));
    }
  }
  for (const Engine::RoutineHandle& part : coming) co_await part;
}

// Reads the effects' names from the events' `Function`, where these timelines have their commands: "vfx stars once".
Engine::Routine VadovViewLoader::AddStatusVfx() {
  const auto feedback = co_await _view.Assets->Load<BattleEffectFeedbackAsset>(BattleEffectFeedbackAsset::Path);
  if (!feedback) co_return;
  std::vector<Engine::Ref<Engine::Clip>> timelines;
  for (const auto& status : feedback->StatusVfxList) timelines.push_back(status.FeedbackAssets.TimelineClip);
  for (const auto& effect : feedback->EffectVfxList) timelines.push_back(effect.FeedbackAssets.TimelineClip);
  for (const auto& timeline : timelines) {
    if (!timeline) continue;
    for (const Engine::ClipEvent& event : std::vector(timeline->Events)) {
      std::istringstream words(event.Function);
      std::string command, vfxId;
      words >> command >> vfxId;
      if (command != "vfx" || vfxId.empty() || _requestedAssets.contains("vfx " + vfxId)) continue;
      EventProxy::StartCoroutine(AddVfx(vfxId, ""));
      co_await Engine::NextFrame();  // one per frame: they are many, and the battle doesn't wait for them
    }
  }
}

// ---- The background

Engine::Routine VadovViewLoader::LoadBossMusic() {
  const auto music = co_await _view.Assets->Load<Engine::AudioClip>(BossMusicStorage::BOSS_MUSIC_ASSET_PATH);
  if (music) The<BossMusicStorage>()->AddBossMusic(music);
}

void VadovViewLoader::SetRegion(const std::string& regionId) {
  if (_regionId == regionId) return;
  _regionId = regionId;
  const auto regions = RegionSetup::Instance();
  EventProxy::StartCoroutine(ShowBackground(
      regions ? regions->GetVadovSceneName(regionId.empty() ? _defaultRegion : regionId) : _builtInBackground));
}

// Shows the forest if the region's background can't be loaded, or while it is late.
Engine::Routine VadovViewLoader::ShowBackground(std::string sceneName) {
  const auto hold = _view.Busy.Begin();
  _backgrounds.push_back(sceneName);
  if (sceneName != _builtInBackground) {
    const auto isThere = std::make_shared<std::optional<bool>>();
    AssetBundleLoadFacade::AssetLoader().LoadSceneAsync(
        sceneName, Engine::SceneMode::Additive, "", {},
        [isThere, self = Engine::Ref(*this)](const std::string& name, const std::optional<Engine::SceneLoad>& load) {
          if (load && !self) return Engine::Scenes::Unload(name);  // the battle is over
          if (load && isThere->has_value()) Engine::Scenes::Unload(_builtInBackground);
          *isThere = load.has_value();
        });
    co_await UntilTrueOrLate([isThere] { return isThere->has_value(); });
    if (!*isThere) *isThere = false;
    if (**isThere) co_return;
    _backgrounds.emplace_back(_builtInBackground);
  }
  co_await Engine::Scenes::Load(_builtInBackground, Engine::SceneMode::Additive);
}

}  // namespace Quib
