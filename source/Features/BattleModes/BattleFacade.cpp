#include "source/Features/BattleModes/BattleFacade.h"

#include "client/QuibPlatformFacade.h"
#include "client/Request.h"
#include "engine/assets/Scenes.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "protocol/battle_parameters.h"
#include "source/Battle/BattleInstance.h"
#include "source/Battle/Score/ScoringRules.h"
#include "source/Battle/Skills/ISkill.h"
#include "source/Common/Errors/ErrorHandlerMapping.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Features/BattleModes/BattleAchievementThriftParser.h"
#include "source/Features/BattleModes/BattleServiceBase.h"
#include "source/Features/BattleModes/EndMatchFacade.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Features/BattleModes/ScoringRulesThriftParser.h"
#include "source/Features/BattleModes/VadovMaestroInput.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Scenes/SceneConstants.h"
#include "source/Game/Scenes/SceneFinishedLoadMessage.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

static const InitializeInventoryFacade::Entry<BattleFacade> _entry(30);

static const QuibSceneManager::ReadyCondition _hasServerResponded(GameState::Pranking, [] {
  auto battle = The<BattleFacade>();
  return !battle || battle->ReadyForBattleStart;
});

PreBattleParameters::PreBattleParameters(const Team& team, Strengths defenders) : Defenders(std::move(defenders)) {
  for (const auto& character : team.GetCharactersAttributeData()) {
    if (character) (character->IsLent() ? PredefinedAttackers : Attackers).push_back(character);
  }
}

BattleFacade::BattleFacade(Engine::Ref<EndMatchSystem> endMatchSystem, Engine::Ref<EndMatchFacade> endMatchFacade,
                           Engine::Ref<ClientServices> clientServices, Engine::Ref<QuibStateManager> quibStateManager,
                           Engine::Ref<GameItemFacade> gameItemFacade, Engine::Ref<GadgetService> gadgetService)
    : _endMatchSystem(std::move(endMatchSystem)),
      _endMatchFacade(std::move(endMatchFacade)),
      _clientServices(std::move(clientServices)),
      _quibStateManager(std::move(quibStateManager)),
      _gameItemFacade(std::move(gameItemFacade)),
      _gadgetService(std::move(gadgetService)) {
  // Errors are delayed until the battle's scene has loaded.
  Morvent::MessageRouter::AddListener<SceneFinishedLoadMessage>(
      Engine::Bind(this, [this](const SceneFinishedLoadMessage&) { ResumeErrorNotification(); }));
}

// ---- Starting

using Utils = ClientBattleUtils;

struct BattleFacade::LineUp {
  struct Side {
    Strengths Team;
    Utils::TeamGadgets Gadgets;
    std::vector<std::string> InjectedSkills;
  };
  Side Attackers, Defenders;
  std::vector<std::shared_ptr<Battle::IScoringRule>> ScoringRules;
  std::vector<std::shared_ptr<Battle::IBattleAchievement>> Achievements;
  int32_t Seed = 0;

  static VadovMaestroInput::Team Describe(const Side& side);
};

VadovMaestroInput::Team BattleFacade::LineUp::Describe(const Side& side) {
  VadovMaestroInput::Team team;
  for (const auto& character : side.Team) {
    const GICharacter& item = *character->GameItem;
    const auto& regions = item.RelatedRegionList();
    const auto skills = side.Gadgets.Skills.find(item.Id());
    team.CharacterIds.push_back(item.Id());
    team.CharacterNames.push_back(item.Name());
    team.Regions.push_back(regions.empty() ? "" : regions.front());
    team.Behaviors.push_back(character->Behavior);
    team.Levels.push_back(character->Level());
    team.Qualities.push_back(character->Quality());
    team.Evolutions.push_back(character->Evolution());
    team.PromotionsLevel.push_back(character->ActivePromotionLevel());
    team.LostHps.push_back(character->LostHp);
    team.Powers.push_back(character->Power());
    team.AlivesList.push_back(character->IsAlive);
    team.BoostsMap.push_back(character->StatBoosts());
    team.GadgetsTotalBoostsMap.push_back(character->GadgetsTotalBoosts());
    team.GadgetsInjectableSkills.push_back(skills == side.Gadgets.Skills.end() ? std::vector<std::string>()
                                                                               : skills->second);
    team.Skins.push_back(character->Skin());
  }
  team.InjectedSkills = side.InjectedSkills;
  return team;
}

BattleFacade::LineUp BattleFacade::LineUpOf(const Client::TBattleParameters& parameters) const {
  auto sideOf = [this](const Utils::Fighters& fighters, const std::vector<Client::TInjectedSkill>& injected) {
    return LineUp::Side{Utils::FromBattleCharacters(*_gameItemFacade, fighters),
                        Utils::ExtractGadgetsAndInjectedSkillsByCharacter(fighters),
                        Utils::ExtractInjectedSkillIds(injected)};
  };
  return {sideOf(parameters.Attackers, parameters.AttackerInjectedSkills),
          sideOf(parameters.Defenders, parameters.DefenderInjectedSkills),
          ScoringRulesThriftParser::Parse(parameters.ScoringRules),
          BattleAchievementThriftParser::Parse(parameters.Achievements), parameters.Seed};
}

void BattleFacade::StartBattle(const Client::TBattleParameters& parameters, std::shared_ptr<IStageInfo> stage,
                               std::optional<Battle::EVadovGameMode> gameMode, const Rules& furtherRules) {
  LineUp lineUp = LineUpOf(parameters);
  std::ranges::copy(furtherRules.Scoring, std::back_inserter(lineUp.ScoringRules));
  std::ranges::copy(furtherRules.Achievements, std::back_inserter(lineUp.Achievements));
  CancelBeginning();
  ReadyForBattleStart = true;
  ExecuteStartBattle(std::move(lineUp), std::move(stage), gameMode);
}

void BattleFacade::StartBattle(const PreBattleParameters& parameters, std::shared_ptr<IStageInfo> stage,
                               std::optional<Battle::EVadovGameMode> gameMode) {
  LineUp lineUp;
  lineUp.Attackers = {parameters.PredefinedAttackers,
                      Utils::GetGadgetsAndInjectedSkillsByNonPlayerCharacter(parameters.PredefinedAttackers),
                      stage->GetAttackerInjectedSkills()};
  lineUp.Attackers.Team.insert(lineUp.Attackers.Team.end(), parameters.Attackers.begin(), parameters.Attackers.end());
  auto own = Utils::GetGadgetsAndInjectedSkillsByPlayerCharacter(parameters.Attackers);
  lineUp.Attackers.Gadgets.Gadgets.merge(own.Gadgets);  // characters set by the stage keep their own gadgets
  lineUp.Attackers.Gadgets.Skills.merge(own.Skills);
  lineUp.Defenders = {parameters.Defenders,
                      Utils::GetGadgetsAndInjectedSkillsByNonPlayerCharacter(parameters.Defenders),
                      stage->GetDefenderInjectedSkills()};
  lineUp.ScoringRules = parameters.ScoringRules;
  lineUp.Achievements = parameters.Achievements;
  lineUp.Seed = parameters.Seed;
  ExecuteStartBattle(std::move(lineUp), std::move(stage), gameMode);
}

// Each battle needs a new stage. The last one may still be loaded if the player was home only for a moment.
static void ClearStage() {
  if (Engine::Scenes::Find(SceneConstants::NEW_SCENE_VADOV_LIVE)) {
    Engine::Scenes::Unload(SceneConstants::NEW_SCENE_VADOV_LIVE);
  }
}

void BattleFacade::ExecuteStartBattle(LineUp lineUp, std::shared_ptr<IStageInfo> stage,
                                      std::optional<Battle::EVadovGameMode> gameMode) {
  _input = std::make_shared<VadovMaestroInput>();
  _input->Seed = lineUp.Seed;
  _input->Stage = stage;
  _input->GameMode = gameMode ? *gameMode : The<TeamSelectionFacade>()->GameMode();
  _input->ScoringRules = std::move(lineUp.ScoringRules);
  _input->BattleAchievements = std::move(lineUp.Achievements);
  ApplyTeams(std::move(lineUp));

  _endMatchSystem->SetCurrentStage(std::move(stage));
  ForEachBattleService(&BattleServiceBase::PauseErrorNotification);
  auto backButton = The<BackButtonFacade>();
  backButton->RemoveLastStateEntry();  // the back key must skip the team selection
  backButton->SaveBeforeTeamSelectionState();
  ClearStage();
  _quibStateManager->RequestStateChange(GameState::Pranking, _input);
}

void BattleFacade::ApplyTeams(LineUp lineUp) {
  _input->Attackers = LineUp::Describe(lineUp.Attackers);
  _input->Defenders = LineUp::Describe(lineUp.Defenders);
  _attackers = std::move(lineUp.Attackers.Team);
  _defenders = std::move(lineUp.Defenders.Team);
  if (_gadgetService) {
    _gadgetService->CacheCurrentBattleCharactersGadgets(std::move(lineUp.Attackers.Gadgets.Gadgets),
                                                        std::move(lineUp.Defenders.Gadgets.Gadgets));
  }
}

// ---- While the start request is pending

void BattleFacade::BeginBattle(const StartRequest& request, const Engine::Callback<void()>& build) {
  CancelBeginning();
  ReadyForBattleStart = false;
  _building = Morvent::EventProxy::StartCoroutine(RequestAndBuild(request, build));
}

void BattleFacade::CancelBeginning() {
  _isBeginning = false;
  Morvent::EventProxy::StopCoroutine(_building);
  Morvent::EventProxy::StopCoroutine(_waiting);
  BattleInstanceToUpdateSeed = nullptr;
  _input = nullptr;
}

static bool HasPendingPayments() {  // payments without a response yet; none has the lowest priority
  if (!Client::QuibPlatformFacade::Initialized()) return false;
  return std::ranges::any_of(Client::QuibPlatformFacade::Instance().Queue(), [](const auto& queue) {
    return queue.first != Client::QuibPlatformFacade::RequestQueue::Low &&
           std::ranges::any_of(queue.second, [](const auto& request) { return request->Rules.IsSentOnce(); });
  });
}

// Waits for payments such as a character's upgrade. Otherwise the server might use the stronger character, get another
// result than this client, and treat the player as a cheater.
Engine::Routine BattleFacade::RequestAndBuild(StartRequest request, Engine::Callback<void()> build) {
  while (HasPendingPayments()) co_await Engine::NextFrame();
  _isBeginning = true;
  ++_awaitedReplies;
  request(Engine::Bind<&BattleFacade::HandleReply>(this), Engine::Bind<&BattleFacade::AbandonBattle>(this));
  co_await Engine::NextFrame();
  build();
}

// Counts a reply or a refusal: each start request gets one of them. Returns true for the last one, unless the start was
// cancelled. The server keeps only the last battle that it has opened: that of the newest request, or of an earlier one
// whose retry arrived later.
bool BattleFacade::ConsumeReply() { return _awaitedReplies > 0 && --_awaitedReplies == 0 && _isBeginning; }

void BattleFacade::HandleReply(const Client::TBattleParameters& parameters) {
  if (ConsumeReply()) _waiting = Morvent::EventProxy::StartCoroutine(ApplyStartReply(parameters));
}

// True if the server sent the same rules or none. Without rules it uses those of the game.
static bool HasRulesOf(const Client::TBattleParameters& parameters, const VadovMaestroInput& input) {
  const auto worthOf = [](const std::vector<std::shared_ptr<Battle::IScoringRule>>& rules) {
    std::vector<std::pair<std::string, int32_t>> worth;
    for (const auto& rule : rules) {
      if (rule) worth.emplace_back(rule->Id(), rule->Points());
    }
    return worth;
  };
  const auto sentRules = worthOf(ScoringRulesThriftParser::Parse(parameters.ScoringRules));
  return sentRules.empty() || sentRules == worthOf(input.ScoringRules);
}

Engine::Routine BattleFacade::ApplyStartReply(Client::TBattleParameters parameters) {
  co_await Engine::Until([this] { return BattleInstanceToUpdateSeed != nullptr; });
  if (!_quibStateManager->IsInVadovState()) co_return;  // the player has left it during loading
  if (_input && !(HasTeamsOf(parameters) && HasRulesOf(parameters, *_input))) {
    RebuildBattle(parameters);
    co_await Engine::Until([this] { return BattleInstanceToUpdateSeed != nullptr; });
  }
  BattleInstanceToUpdateSeed->UpdateSeed(parameters.Seed);
  ReadyForBattleStart = true;
}

static bool HasGadgetInfo(const Utils::Fighters& team) {
  return std::ranges::any_of(team, [](const Client::TBattleCharacter& fighter) {
    return !fighter.Gadgets.empty() && !fighter.GadgetSets.empty();
  });
}

static bool IsSame(const VadovMaestroInput::Team& built, const VadovMaestroInput::Team& sent, bool hasGadgetInfo) {
  const auto strengthOf = [](const VadovMaestroInput::Team& team) {
    return std::tie(team.CharacterIds, team.Levels, team.Qualities, team.Evolutions, team.PromotionsLevel,
                    team.BoostsMap);
  };
  const auto gadgetsOf = [](const VadovMaestroInput::Team& team) {
    return std::tie(team.GadgetsTotalBoostsMap, team.GadgetsInjectableSkills);
  };
  return strengthOf(built) == strengthOf(sent) && (!hasGadgetInfo || gadgetsOf(built) == gadgetsOf(sent));
}

// True if the battle was built with the teams with which the server will replay it. They differ if a newer catalogue
// has arrived since, or if the server orders the skills of gadgets differently. If the server sends no gadgets,
// behaviours or wounds for a whole team, it may use the same ones as the game. Wounds of the player's own heroes are
// ignored: a battle that the server returns a second time contains those that the player has healed since.
bool BattleFacade::HasTeamsOf(const Client::TBattleParameters& parameters) const {
  const LineUp sent = LineUpOf(parameters);
  const auto defenders = LineUp::Describe(sent.Defenders);
  const bool hasBehaviors = !std::ranges::all_of(defenders.Behaviors, &std::string::empty);
  const bool hasLostHps = std::ranges::any_of(defenders.LostHps, [](int32_t lostHp) { return lostHp != 0; });
  return IsSame(_input->Attackers, LineUp::Describe(sent.Attackers), HasGadgetInfo(parameters.Attackers)) &&
         IsSame(_input->Defenders, defenders, HasGadgetInfo(parameters.Defenders)) &&
         (!hasBehaviors || _input->Defenders.Behaviors == defenders.Behaviors) &&
         (!hasLostHps || _input->Defenders.LostHps == defenders.LostHps);
}

void BattleFacade::RebuildBattle(const Client::TBattleParameters& parameters) {
  LineUp sent = LineUpOf(parameters);
  if (!sent.ScoringRules.empty()) _input->ScoringRules = std::move(sent.ScoringRules);
  if (!sent.Achievements.empty()) _input->BattleAchievements = std::move(sent.Achievements);
  ApplyTeams(std::move(sent));
  BattleInstanceToUpdateSeed = nullptr;
  ClearStage();
  _quibStateManager->RequestStateChange(GameState::RetryBattle);  // only a change of state reloads the battle's scene
  _quibStateManager->RequestStateChange(GameState::Pranking, _input);
}

void BattleFacade::AbandonBattle() {
  const bool hasBegun = _awaitedReplies > 0;  // otherwise the mode waits for the reply before it starts
  if (hasBegun && !ConsumeReply()) return;
  const bool isBuilt = hasBegun && !_building.IsRunning();
  CancelBeginning();
  if (isBuilt) {  // the player may have left it during loading
    if (_quibStateManager->IsInVadovState()) _endMatchFacade->LeaveBattleToBeforeTeamSelection();
  } else {  // the team selection still shows
    Morvent::UIManager::Instance().DisableLayer(UILayerConstants::LOADING_01_LAYER);
    if (const auto selection = The<TeamSelectionFacade>()) selection->OnTeamCharacterChanged.Raise();
  }
  ResumeErrorNotification();
  // The player may have spent the battle's price elsewhere.
  if (const auto inventory = The<InventoryService>()) inventory->UpdatePlayerModels({});
}

const IStageInfo* BattleFacade::CurrentStage() const {
  return _quibStateManager->IsInVadovState() ? _endMatchSystem->Stage().get() : nullptr;
}

void BattleFacade::GiveUpBattle() {
  CancelBeginning();
  // Marks the loading screen as not waiting for a battle, so that the player gets home even if another error replaces
  // this one.
  if (UIManagerUtils::IsAtUIState(UIStateConstants::LOADING_01)) {
    Morvent::UIManager::Instance().ChangeState(UIStateConstants::LOADING_01, Engine::Any(false));
  }
  ResumeErrorNotification();
  const auto leadsHome = ErrorHandlerMapping::Instance()->GetReturnHomeOrCityBuilderErrorConfig();
  Morvent::MessageRouter::RaiseMessage(ErrorNotificationMessage{.Severity = EErrorSeverity::Warning,
                                                                .Behaviour = EErrorBehaviour::Message,
                                                                .Service = EServiceErrorGroup::Vadov,
                                                                .ErrorConfigData = leadsHome});
}

void BattleFacade::ResumeErrorNotification() { ForEachBattleService(&BattleServiceBase::ResumeErrorNotification); }

void BattleFacade::ForEachBattleService(void (BattleServiceBase::*operation)()) const {
  if (!_clientServices) return;
  for (const auto& [_, service] : _clientServices->All()) {
    if (auto* ofMode = dynamic_cast<BattleServiceBase*>(service.get())) (ofMode->*operation)();
  }
}

// ---- The end

EndedBattle BattleFacade::EndOf(const std::shared_ptr<Battle::BattleInstance>& battle, int32_t stars,
                                bool isSurrender) const {
  EndedBattle ended{.Instance = battle, .Stars = stars, .Attackers = _attackers, .Defenders = _defenders};
  if (isSurrender) ended.Flow = Client::TBattleFinishFlow::FORFEIT;
  return ended;
}

// ---- Skills in lists

int32_t BattleFacade::CompareSkills(const Battle::ISkill& skill1, const Battle::ISkill& skill2) {
  const bool isGadget1 = Battle::ISkill::IsGadgetSkill(skill1), isGadget2 = Battle::ISkill::IsGadgetSkill(skill2);
  if (!isGadget1 || !isGadget2) return int32_t(isGadget2) - int32_t(isGadget1);
  Engine::Ref<GadgetService> gadgets = ServiceLookup();
  const auto [set1, count1] = gadgets->GetGadgetSetBySkill(skill1.Id);
  const auto [set2, count2] = gadgets->GetGadgetSetBySkill(skill2.Id);
  auto compare = [](int32_t a, int32_t b) { return int32_t(a > b) - int32_t(a < b); };
  if (set1 == set2) return compare(count2, count1);
  if (!set1 || !set2) return set1 ? 1 : -1;  // those without a set come last on screens
  return compare(set1->HashId(), set2->HashId());
}

}  // namespace Quib
