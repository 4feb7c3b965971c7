#include "source/Features/Teams/TeamSelectionFacade.h"

#include <algorithm>

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Battle/BattleInstanceData.h"
#include "source/Common/Util/TextHash.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharactersStates.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Collection/CollectionMessages.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Teams/FighterHealth.h"
#include "source/Features/Teams/LiveOpsTeam.h"
#include "source/Features/Teams/SynergyManager.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionSorting.h"
#include "source/Features/Teams/TeamTabsFacade.h"
#include "source/Features/Teams/TeamsStates.h"
#include "source/Game/Account/LastUsedTeams.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIBattleConfig.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Screens/UiFlowFacade.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;
using Screens = UIStateConstants;
using enum EAnalyticsSelection;

static const InitializeInventoryFacade::Entry<TeamSelectionFacade> _entry(33);

TeamSelectionFacade::TeamSelectionFacade(
    Engine::Ref<TeamTabsFacade> teamTabsFacade, Engine::Ref<CharacterFacade> characterFacade,
    Engine::Ref<GameItemFacade> gameItemFacade, Engine::Ref<GlobalTimeFacade> globalTimeFacade,
    Engine::Ref<BackButtonFacade> backButtonFacade, Engine::Ref<UiFlowFacade> uiFlowFacade,
    Engine::Ref<LastUsedTeams> lastUsedTeams, Engine::Ref<SynergyManager> synergyManager)
    : _teamTabsFacade(std::move(teamTabsFacade)),
      _characterFacade(std::move(characterFacade)),
      _globalTimeFacade(std::move(globalTimeFacade)),
      _backButtonFacade(std::move(backButtonFacade)),
      _uiFlowFacade(std::move(uiFlowFacade)),
      _lastUsedTeams(std::move(lastUsedTeams)),
      _synergyManager(std::move(synergyManager)),
      _strategy(Engine::MakeOwned<TeamSelectionStrategy>(*this)) {
  const auto& configs = gameItemFacade->GetGameItemsByType(GameItemType::BattleConfiguration);
  if (!configs.empty()) _battleConfig = std::dynamic_pointer_cast<GIBattleConfig>(configs.front());
  Battle::BattleTeam::SynergiesUILogInfoEvent.Add(Engine::Bind<&TeamSelectionFacade::DescribeSynergies>(this));
  UIManager::Instance().OnBeforeViewStateChange.Add(Engine::Bind<&TeamSelectionFacade::HandleViewState>(this));
}
void TeamSelectionFacade::Dispose() {
  Battle::BattleTeam::SynergiesUILogInfoEvent.Remove(Engine::Bind<&TeamSelectionFacade::DescribeSynergies>(this));
  UIManager::Instance().OnBeforeViewStateChange.Remove(Engine::Bind<&TeamSelectionFacade::HandleViewState>(this));
}

// ---- A mode needs a team

void TeamSelectionFacade::OpenAttackScreen(std::shared_ptr<SetAttackerTeamSelectionContext> context) {
  SetupContext(std::move(context));
  UIManager::Instance().ChangeState(TeamsStates::SET_ATTACKERS);
}
void TeamSelectionFacade::OpenDefenseScreen(std::shared_ptr<SetDefendersTeamSelectionContext> context) {
  SetupContext(std::move(context));
  UIManager::Instance().ChangeState(Screens::SET_DEFENDERS);
}
void TeamSelectionFacade::OpenCreateTeamSelectionScreen(const std::shared_ptr<Team>& team) {
  using Type = ECreateTeamSelectionContextType;
  const bool isReadyMade = std::dynamic_pointer_cast<LiveOpsTeam>(team) != nullptr;
  const Type type = !team ? Type::Create : isReadyMade ? Type::Preview : Type::Edit;
  SetupContext(_teamTabsFacade->BuildCreationContext(team, type));
  UIManager::Instance().ChangeState(TeamsStates::TEAM_EDITOR);
}

const std::shared_ptr<Team>& TeamSelectionFacade::GetPlayerTeam() const { return _teamTabsFacade->GetPlayerTeam(); }
Battle::EVadovGameMode TeamSelectionFacade::GameMode() const {
  return _currentContext ? _currentContext->GameMode() : Battle::EVadovGameMode::None;
}
ETeamSelectionKind TeamSelectionFacade::CurrentTeamSelectionKind() const {
  return _currentContext && !_isEditorHidden ? _currentContext->TeamSelectionKind : ETeamSelectionKind::None;
}
std::string TeamSelectionFacade::GetAnalyticsSelection() const {
  static constexpr std::array texts{"default_prior_selection", "amended_prior_selection", "loaded_saved_team",
                                    "customized_saved_team", "new_selection"};
  return texts.at(size_t(AnalyticsSelection));
}

void TeamSelectionFacade::SetupContext(Context context) {
  const Engine::Ref<GadgetService> gadgets = ServiceLookup();
  // The server first needs the latest gadgets, because it uses them in the battle.
  if (gadgets) gadgets->RequestUpdateGadgets();
  _currentContext = std::move(context);
  Begin();
  if (!_currentContext->PredefinedAttackers.empty()) {
    LoadPredefinedAttackers();
  } else if (_currentContext->TeamToLoad) {
    LoadTeam(*_currentContext->TeamToLoad);
  } else if (!_currentContext->TeamKey.empty() &&
             _currentContext->TeamSelectionKind != ETeamSelectionKind::CreateTeam) {
    LoadLastUsedTeam();
  }
}

static std::shared_ptr<Team> EditedTeam(const TeamSelectionContext& context) {  // null: the team is for a battle
  const auto* editor = dynamic_cast<const CreateTeamSelectionContext*>(&context);
  return editor ? editor->GetCorrectTeamInstance() : nullptr;
}

void TeamSelectionFacade::Begin() {
  _isEditorHidden = false;
  _lastSelectedSlot = -1;
  _lastSelectedCharacter = nullptr;
  _characterToReopen.clear();
  std::vector<std::string> enemies;
  if (const auto* attack = dynamic_cast<const SetAttackerTeamSelectionContext*>(_currentContext.get())) {
    for (const Strength& defender : attack->Defenders) enemies.push_back(defender->GameItem->Id());
  }
  _synergyManager->Reset(_currentContext->GameMode(), enemies, _currentContext->AttackerInjectableSkills);

  Team& team = *GetPlayerTeam();
  const std::shared_ptr<Team> edited = EditedTeam(*_currentContext);
  if (!edited) {
    team.Clear();
  } else if (edited != GetPlayerTeam()) {
    team.Copy(*edited);
  }
  _strategy->SetContext(_currentContext);
  StageTeam();
}

// ---- Loading a team

bool TeamSelectionFacade::CanBeSelected(const std::string& characterId) const {
  return std::ranges::any_of(_strategy->RestrictedCharacters(),
                             [&](const Character& character) { return character->GameItemId() == characterId; });
}

// The remaining slots are filled from the team that was last used.
void TeamSelectionFacade::LoadPredefinedAttackers() {
  int32_t slot = 0;
  for (const Strength& attacker : _currentContext->PredefinedAttackers) _strategy->SelectCharacter(slot++, attacker);
  Team last;
  last.CharacterIds = _lastUsedTeams->Get(_currentContext->TeamKey);
  LoadTeam(last);
  OnTeamCharacterChanged.Raise();
}

void TeamSelectionFacade::LoadLastUsedTeam() {
  if (!TutorialStatus::IsOnRailsCompleted()) return;  // in this part the tutorial tells the player whom to choose
  const LastUsedTeams::Ids ids = _lastUsedTeams->Get(_currentContext->TeamKey);
  AnalyticsSelection = ids.empty() ? New : Default;
  for (size_t slot = 0; slot < ids.size(); ++slot) {
    if (CanBeSelected(ids[slot])) {
      SelectCharacter(int32_t(slot), _characterFacade->GetCharacterByGameItemId(ids[slot]));
    }
  }
  OnSelectionUpdated.Raise();
}

void TeamSelectionFacade::LoadTeam(const Team& team) {
  if (!_currentContext) return;
  AnalyticsSelection = Loaded;
  const Team::Ids ids = team.CharacterIds;  // copied, because `team` may be the current one
  auto slot = int32_t(_currentContext->PredefinedAttackers.size());
  Keep(size_t(slot));
  for (const std::string& id : ids) {
    if (slot >= GetMaxCharactersPerTeam()) break;
    if (CanBeSelected(id) && SelectCharacter(slot, _characterFacade->GetCharacterByGameItemId(id))) ++slot;
  }
  OnSelectionUpdated.Raise();
}

void TeamSelectionFacade::Keep(size_t amountToKeep) {
  if (amountToKeep == 0) {
    GetPlayerTeam()->Clear();
  } else {
    GetPlayerTeam()->ClearTeamInfo();
    GetPlayerTeam()->ClearCharacters(amountToKeep);
  }
  _strategy->Refresh();
  StageTeam();
}

// A saved team that is being edited keeps its name and badge.
void TeamSelectionFacade::RemoveAllCharacters(bool shouldNotifyChange) {
  if (!_currentContext) return;
  const bool isEdited = _currentContext->TeamSelectionKind == ETeamSelectionKind::CreateTeam &&
                        _teamTabsFacade->GetContextType() != ECreateTeamSelectionContextType::Create;
  if (isEdited) {
    GetPlayerTeam()->ClearCharacters();
    StageTeam();
  } else {
    Keep(_currentContext->PredefinedAttackers.size());
  }
  _strategy->ApplyFilter(std::nullopt);
  _strategy->Refresh();
  AnalyticsSelection = New;
  if (shouldNotifyChange) OnTeamCharacterChanged.Raise();
}

std::optional<HealthBarState> TeamSelectionFacade::HealthBarOf(const Strength& fighter, bool isDefender) const {
  const bool isShown = _currentContext && !_isEditorHidden && fighter;
  return isShown ? _currentContext->HealthBarOf(*fighter, isDefender) : std::nullopt;
}

// ---- Choosing characters

std::shared_ptr<CharacterSelectionInfo> TeamSelectionFacade::GetCharacterSelectionInfo(
    const GICharacterAttributeData& character) const {
  return character.GameItem
             ? GetCharacterSelectionInfo(_characterFacade->GetCharacterByGameItemId(character.GameItem->Id()))
             : nullptr;
}

bool TeamSelectionFacade::IsLastSelectedCharacter(const CharacterDataInfo& character) const {
  return _lastSelectedCharacter && _lastSelectedCharacter->GameItem->HashId() == character.GameItem->HashId();
}

void TeamSelectionFacade::OpenCharacterSelectionPopup(int32_t slot) {
  OpenPopup(TeamsStates::CHARACTER_SELECTION_POPUP, slot);
}
void TeamSelectionFacade::OpenSavedTeamsPopup() {
  const auto& team = GetPlayerTeam()->GetCharactersAttributeData();
  const auto firstFree = int32_t(std::ranges::find(team, nullptr) - team.begin());
  OpenPopup(TeamsStates::CHARACTER_SELECTION_TEAMS_POPUP, std::min(firstFree, GetMaxCharactersPerTeam() - 1));
}

void TeamSelectionFacade::OpenPopup(const char* state, int32_t slot) {
  if (!_currentContext) return;
  _lastSelectedSlot = slot;
  _lastSelectedCharacter = GetPlayerTeam()->GetCharacterAtSlot(slot);
  if (_currentContext->TeamSelectionKind == ETeamSelectionKind::CreateTeam && _teamTabsFacade->IsPreviewContext()) {
    return;
  }
  StageTeam();
  _strategy->Refresh();
  OnBannerState.Raise(false);
  UIManager::Instance().ChangeState(state);
}

bool TeamSelectionFacade::SelectCharacter(const Character& character) {
  if (!SelectCharacter(_lastSelectedSlot, character)) return false;
  if (AnalyticsSelection == Default) AnalyticsSelection = Amended;
  if (AnalyticsSelection == Loaded) AnalyticsSelection = Customized;
  return true;
}

bool TeamSelectionFacade::SelectCharacter(int32_t slot, const Character& character) {
  const auto info = GetCharacterSelectionInfo(character);
  if (!info) return false;
  const bool isAvailable = info->State == ECharacterSelectionState::Available;
  if (!isAvailable && !IsLastSelectedCharacter(*character)) return false;
  const bool isNew = isAvailable && !GetPlayerTeam()->HasCharacter(character->GameItemId());
  _lastSelectedCharacter = nullptr;
  if (isNew) {
    _strategy->SelectCharacter(slot, character->GetAttributes());
  } else {
    _strategy->Refresh();  // the character wasn't exchanged, and counts as a member again
  }
  StageTeam();
  if (isNew) OnTeamCharacterChanged.Raise();
  return true;
}

bool TeamSelectionFacade::SelectCharacterForTeam(int32_t slot, const Character& character) {
  const bool isEditor = _currentContext && _currentContext->TeamSelectionKind == ETeamSelectionKind::CreateTeam;
  if (!isEditor || !character || GetPlayerTeam()->HasCharacter(character->GameItemId())) return false;
  _lastSelectedCharacter = nullptr;
  _strategy->SelectCharacter(slot, character->GetAttributes());
  StageTeam();
  OnTeamCharacterChanged.Raise();
  return true;
}

void TeamSelectionFacade::RecoverLastSelectedCharacter() {
  if (!std::exchange(_lastSelectedCharacter, nullptr)) return;
  StageTeam();
  _strategy->Refresh();
}

// ---- Queries

void TeamSelectionFacade::SetCurrentSortOption(ESortingOptions option) {
  _currentSortOption = option;
  Morvent::MessageRouter::RaiseMessage(CharacterListSortOption{});
}
void TeamSelectionFacade::Sort(Strengths& characters) const {
  TeamSelectionSorting::Sort(_currentSortOption, characters, *this);
}

bool TeamSelectionFacade::HasPossibleSelection() const {
  return GetAvailableSlotsCount() > 0 &&
         std::ranges::any_of(_strategy->RestrictedCharacters(), [this](const Character& character) {
           const auto info = GetCharacterSelectionInfo(character);
           return info && info->State == ECharacterSelectionState::Available;
         });
}
bool TeamSelectionFacade::IsBlockedByMandatoryRules() const {
  return _strategy->RosterState() && !_strategy->RosterState()->CanStartBattle;
}
bool TeamSelectionFacade::HasAvailableRelatedRule(const std::vector<std::string>& ruleIds) const {
  return _strategy->RosterState() && _strategy->RosterState()->HasAvailableRelatedRule(ruleIds);
}
const RecommendedCharacter* TeamSelectionFacade::GetCharacterRecommendationInfo(const std::string& characterId) const {
  if (!_currentContext) return nullptr;
  const auto& recommended = _currentContext->RecommendedCharacters;
  const auto found = std::ranges::find(recommended, characterId, &RecommendedCharacter::CharacterId);
  return found == recommended.end() ? nullptr : &*found;
}
int32_t TeamSelectionFacade::GetDefendersCount() const {
  return SetDefendersTeamSelectionContext::GetDefendersCount(_globalTimeFacade->ServerTime());
}

std::string TeamSelectionFacade::GetBattleCostItemId() const {
  return _battleConfig ? _battleConfig->BattleCostItemId() : "";
}
int32_t TeamSelectionFacade::GetBattleCostQuantity() const {
  return _battleConfig ? _battleConfig->BattleCostQuantity() : 0;
}
int32_t TeamSelectionFacade::GetMaxCharactersPerTeam() const {
  const int32_t maxCharacters = _battleConfig ? _battleConfig->MaxCharactersPerTeam() : 0;
  return maxCharacters > 0 ? std::min(maxCharacters, int32_t(Team::Slots)) : int32_t(Team::Slots);
}
int32_t TeamSelectionFacade::GetMinCharactersPerTeam() const {
  if (_currentContext && _currentContext->MinCharactersPerTeam > 0) return _currentContext->MinCharactersPerTeam;
  return std::max(_battleConfig ? _battleConfig->MinCharactersPerTeam() : 1, 1);
}
int32_t TeamSelectionFacade::GetAvailableSlotsCount() const {
  return GetMaxCharactersPerTeam() - GetPlayerTeam()->GetNumberOfCharacters();
}

// ---- Finishing the selection

void TeamSelectionFacade::RememberTeam() {
  if (_currentContext && !_currentContext->TeamKey.empty()) {
    _lastUsedTeams->Save(_currentContext->TeamKey, GetPlayerTeam()->GetCharacterIds(true, false),
                         _globalTimeFacade->ServerTime());
  }
}

void TeamSelectionFacade::FinishSetAttackersSelection() {
  RememberTeam();
  UIManager::Instance().ChangeState(Screens::LOADING_01, Engine::Any(true));
}

bool TeamSelectionFacade::FinishSetDefendersSelection(bool didAssignTeam) {
  RememberTeam();
  _uiFlowFacade->SetCrateUiState(UiStateHelper::None);
  _backButtonFacade->RemoveLastStateEntry();
  const auto* defence = dynamic_cast<const SetDefendersTeamSelectionContext*>(_currentContext.get());
  if (defence && defence->CloseCallback) {
    const auto close = defence->CloseCallback;  // copied, because the callback may replace the context
    close(didAssignTeam);
    return true;
  }
  if (!defence || !defence->OpensNextScreen) UIManager::Instance().ChangeState(Screens::HOME);
  return false;
}

// ---- Leaving for another screen, and coming back

void TeamSelectionFacade::OpenCharacterDetailsScreen(const std::string& characterId) {
  The<CollectionFacade>()->SelectCharacter(characterId);
  UIManager::Instance().ChangeState(CharactersStates::COLLECTION_STATS);
  UIManager::Instance().DisableLayer(UILayerConstants::CHARACTER_SELECTION_POPUP);
}

void TeamSelectionFacade::HandleViewState(const std::string& previous, const std::string& next, int32_t,
                                          const Engine::Any&) {
  const bool isChoosing = previous == TeamsStates::SET_ATTACKERS || previous == TeamsStates::TEAM_EDITOR;
  const bool isOver = next == Screens::HOME || next == Screens::LOADING_01 || next == Screens::VADOV;
  if (!isChoosing || isOver || !_currentContext || _backButtonFacade->IsGoingBack()) return;
  auto team = std::make_shared<Team>();
  team->Copy(*GetPlayerTeam());
  team->CharacterIds = GetPlayerTeam()->GetCharacterIds(true, true);
  const std::string reopened = _lastSelectedCharacter ? _lastSelectedCharacter->GameItem->Id() : "";
  const std::shared_ptr<Team> edited = EditedTeam(*_currentContext);
  const auto type = _teamTabsFacade->GetContextType();
  _backButtonFacade->AddBeforeBackButtonListener(
      Engine::Bind(this, [=, this, context = _currentContext, how = AnalyticsSelection] {
        // The player may have edited another team since.
        if (edited) _teamTabsFacade->BuildCreationContext(edited, type);
        ReturnTo(context, *team);
        _characterToReopen = reopened;
        AnalyticsSelection = how;
      }));
}

void TeamSelectionFacade::ReturnTo(const Context& context, const Team& team) {
  SetupContext(context);
  if (context->TeamSelectionKind == ETeamSelectionKind::CreateTeam) {
    GetPlayerTeam()->Copy(team);
    StageTeam();
    return _strategy->Refresh();
  }
  RemoveAllCharacters(false);
  for (size_t slot = 0; slot < team.CharacterIds.size(); ++slot) {
    SelectCharacter(int32_t(slot), _characterFacade->GetCharacterByGameItemId(team.CharacterIds[slot]));
  }
  _strategy->Refresh();
}

// The player may have left while a slot was open: the character in it counts as a member again.
void TeamSelectionFacade::ShowEditor() {
  _isEditorHidden = false;
  RecoverLastSelectedCharacter();
}

void TeamSelectionFacade::OnScreenReady() {
  const std::string id = std::exchange(_characterToReopen, "");
  if (!id.empty() && GetPlayerTeam()->HasCharacter(id)) {
    OpenCharacterSelectionPopup(GetPlayerTeam()->GetSlotByCharacter(id));
  }
}

// ---- Synergies

// The character whose slot is open is left out, because it is about to be exchanged.
void TeamSelectionFacade::StageTeam() {
  std::vector<SynergyManager::Member> team;
  for (const Strength& character : GetPlayerTeam()->GetCharactersAttributeData()) {
    if (character && character != _lastSelectedCharacter) {
      team.push_back({character->GameItem->Id(), character->Evolution()});
    }
  }
  _synergyManager->StageTeam(team);
}

int32_t TeamSelectionFacade::GetReceivedSynergyNumber(int32_t slot) const {
  const Strength character = GetPlayerTeam()->GetCharacterAtSlot(slot);
  return character ? _synergyManager->GetReceivedSynergyNumber(character->GameItem->Id()) : 0;
}
TeamSelectionFacade::TagsByTarget TeamSelectionFacade::GetTagsByTarget(int32_t slot) const {
  const Strength character = GetPlayerTeam()->GetCharacterAtSlot(slot);
  return character ? GetTagsByTarget(character->GameItem->Id(), SynergyTrigger::Team) : TagsByTarget();
}

TeamSelectionFacade::TagsByTarget TeamSelectionFacade::GetTagsByTarget(const std::string& characterId,
                                                                       SynergyTrigger trigger) const {
  const auto synergies = trigger == SynergyTrigger::Enemies
                             ? _synergyManager->GetSynergiesByTrigger(characterId, trigger)
                             : _synergyManager->GetTeamSynergiesOwnedAndTriggered(characterId);
  TagsByTarget tagsByTarget;
  for (const auto& synergy : synergies) {
    const bool isOwner = synergy->OwnerHashId == TextHash(characterId);
    const auto own = synergy->SynergyData->TriggerCharacters.find(characterId);
    for (int32_t target : synergy->TargetCharacterIds) {
      auto& tags = tagsByTarget[target];
      if (isOwner) {  // one target is enough to show which tags cause the synergy
        for (const auto& [tag, count] : synergy->TriggerTagsCount) tags.insert(tag);
        break;
      }
      if (own != synergy->SynergyData->TriggerCharacters.end()) tags.insert(own->second.begin(), own->second.end());
    }
  }
  return tagsByTarget;
}

}  // namespace Quib
