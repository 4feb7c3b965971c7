#include "source/Features/Missions/Characters/MissionsCharacterSelectionViewModel.h"

#include "framework/Frames/EventProxy.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Collection/CollectionMessages.h"
#include "source/Features/Missions/IdleMission.h"
#include "source/Features/Missions/MissionsFacade.h"
#include "source/Features/Missions/MissionsStates.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Self = MissionsCharacterSelectionViewModel;
using Morvent::EventProxy;
using Morvent::UIManager;
using Character = std::shared_ptr<GICharacterAttributeData>;

DESCRIBE(MissionsCharacterSelectionViewModel, InitializableViewModel, CharacterRecyclerContexts, Title, CanRemoveAll,
         RemoveAllButtonClicked, ClosePopup);

static constexpr uint32_t _layer = 1;

static uint32_t FirstEmpty(std::span<const Character> characters) {
  const auto empty = std::ranges::find(characters, nullptr);
  return empty == characters.end() ? 0 : uint32_t(empty - characters.begin());
}

void MissionsCharacterSelectionViewModel::OpenAtEmptySlot() {
  const auto mission = The<MissionsFacade>()->GetIdleMission();
  UIManager::Instance().ChangeState(MissionsStates::IDLE_MISSION_CHARACTER_SELECT,
                                    mission ? FirstEmpty(mission->GetCharacters()) : 0u);
}

void MissionsCharacterSelectionViewModel::HandleCreation() {
  InitializableViewModel::HandleCreation();
  ListenWhileShown<&Self::HandleOrder>(this);
}

void MissionsCharacterSelectionViewModel::Initialize() {
  _missionsFacade = The<MissionsFacade>();
  _characters = Engine::MakeOwned<CharacterMultiSelectHelper<MissionsCharacterContext>>(
      uint32_t(IdleMissionState::MAX_SLOT_COUNT));
}

void MissionsCharacterSelectionViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  const auto* index = data.As<uint32_t>();
  _characters->SelectedIndex = index ? *index : 0;
}

void MissionsCharacterSelectionViewModel::OnShow() {
  InitializableViewModel::OnShow();
  _idleMission = _missionsFacade->GetIdleMission();
  if (!_idleMission) return;
  _characters->RefreshTeamSelectionStrategy();
  _characters->AddOnApplyFilterListener(Engine::Bind<&Self::ListFiltered>(this));
  Restore();
  SelectSlot(_characters->SelectedIndex);
  ListSorted();
}

void MissionsCharacterSelectionViewModel::OnHide() {
  if (_idleMission && The<TeamSelectionFacade>()) {  // the game may end while the screen is open
    _characters->RemoveOnApplyFilterListener(Engine::Bind<&Self::ListFiltered>(this));
  }
  _idleMission = nullptr;
  CharacterRecyclerContexts = RecyclerContext();
  InitializableViewModel::OnHide();
}

// ---- The list

void MissionsCharacterSelectionViewModel::ListSorted() {
  if (_idleMission) _characters->ApplySorting().WhenDone(Engine::Bind<&Self::List>(this));
}
void MissionsCharacterSelectionViewModel::ListFiltered() {
  _characters->ApplyFilters().WhenDone(Engine::Bind<&Self::List>(this));
}

void MissionsCharacterSelectionViewModel::List(bool) {
  if (!_idleMission) return;
  std::vector<Context> contexts;
  for (const auto& context : _characters->GetCharacterContexts()) {
    contexts.push_back(std::static_pointer_cast<MissionsCharacterContext>(context));
  }
  CharacterRecyclerContexts = RecyclerContext{.Elements = std::move(contexts)};
  UpdateSelection();
}

// ---- The places

Character MissionsCharacterSelectionViewModel::GetCharacterAtIndex(uint32_t index) const {
  if (!_characters || index >= _characters->CurrentSelectedCharacters.size()) return nullptr;
  return _characters->CurrentSelectedCharacters[index];
}

size_t MissionsCharacterSelectionViewModel::CountSelected() const {
  const auto& selected = _characters->CurrentSelectedCharacters;
  return selected.size() - size_t(std::ranges::count(selected, nullptr));
}

// A player with fewer characters than places can't choose a place beyond their number: the first empty one is selected.
void MissionsCharacterSelectionViewModel::SelectSlot(uint32_t index) {
  const bool isBeyondAll = index >= _characters->GetUnlockedCharactersCount();
  _characters->SelectedIndex = isBeyondAll ? FirstEmpty(_characters->CurrentSelectedCharacters) : index;
  UpdateSelection();
}

void MissionsCharacterSelectionViewModel::Restore() {
  std::ranges::copy(_idleMission->GetCharacters(), _characters->CurrentSelectedCharacters.begin());
}

void MissionsCharacterSelectionViewModel::UpdateSelection() {
  const auto& selected = _characters->CurrentSelectedCharacters;
  for (const auto& context : _characters->GetCharacterContexts()) {
    const auto found = std::ranges::find_if(selected, [&](const Character& character) {
      return character && character->GameItem == context->CharacterData->GameItem;
    });
    if (found == selected.end()) {
      context->UnSelect();
      continue;
    }
    const auto index = uint32_t(found - selected.begin());
    context->Select(index);
    if (index == SelectedIndex()) static_cast<MissionsCharacterContext&>(*context).SetBeingExchanged(true);
  }
  CanRemoveAll = CountSelected() > 0;
  Title = Localized("idle_show_selection_screen_title", int32_t(CountSelected()), _idleMission->AvailableSlots);
  OnSelectionChanged.Raise();
}

// ---- The player's choice

void MissionsCharacterSelectionViewModel::Choose(const MissionsCharacterContext& context) {
  if (context.IsSelected || !_idleMission) return;
  auto& selected = _characters->CurrentSelectedCharacters;
  selected[SelectedIndex()] = context.CharacterData;
  const size_t available = std::min(size_t(_idleMission->AvailableSlots), _characters->GetUnlockedCharactersCount());
  const bool isComplete = CountSelected() >= available;
  SelectSlot(isComplete ? 0 : FirstEmpty(selected));
  if (isComplete) FinishAssignment();
}

void MissionsCharacterSelectionViewModel::RemoveAllButtonClicked() {
  if (!_idleMission) return;
  std::ranges::fill(_characters->CurrentSelectedCharacters, nullptr);
  SelectSlot(0);
}

void MissionsCharacterSelectionViewModel::ClosePopup() {
  const auto mission = _idleMission;
  UIManager::Instance().DisableLayer(_layer);
  if (mission && int32_t(mission->GetSelectedCharactersCount()) < mission->AvailableSlots) {
    _missionsFacade->ShowScreenExitPopupWithEmptySlot(&Self::OpenAtEmptySlot, {});
  }
}

// ---- Sending the characters

static void OpenPossibleRewards() {
  EventProxy::InvokeNextFrame([] {
    // The popup with the rewards may have led the player to another screen.
    if (!UIManagerUtils::IsAtUIState(MissionsStates::IDLE_MISSION)) return;
    UIManager::Instance().ChangeState(MissionsStates::IDLE_MISSION_POSSIBLE_REWARDS);
  });
}

static void HandleAssigned(const IdleMission::Drops& drops) {
  UIManager::Instance().DisableLayer(_layer);
  if (!MissionsHelper::TryShowRewardScreen(drops, "idle_show_rewards_title", &OpenPossibleRewards)) {
    OpenPossibleRewards();
  }
}

void MissionsCharacterSelectionViewModel::FinishAssignment() {
  const auto& selected = _characters->CurrentSelectedCharacters;
  if (std::ranges::equal(selected, _idleMission->GetCharacters())) return OpenPossibleRewards();
  _idleMission->AssignToons(selected, &HandleAssigned);
}

}  // namespace Quib
