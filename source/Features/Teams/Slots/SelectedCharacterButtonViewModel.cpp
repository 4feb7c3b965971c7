#include "source/Features/Teams/Slots/SelectedCharacterButtonViewModel.h"

#include "framework/Frames/EventProxy.h"
#include "framework/UI/UIManager.h"
#include "source/Battle/DataImport/CharacterData.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharacterHighlightedTagManager.h"
#include "source/Features/Characters/CharacterUtils.h"
#include "source/Features/Characters/Figures/CharacterObjectFactoryUnlock.h"
#include "source/Features/Characters/Figures/CharacterSkinBinding.h"
#include "source/Features/Characters/Models/PlayerCharacterAttributeData.h"
#include "source/Features/Teams/FighterHealth.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamTabsFacade.h"
#include "source/Features/Teams/TeamsStates.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;
using Self = SelectedCharacterButtonViewModel;

DESCRIBE(SelectedCharacterButtonViewModel, InitializableViewModel, GadgetSetToggleState, ShowGadgetSetIcon,
         ShowMinGadgetLevel, ShowGadgetSlot, MinGadgetLevelValue, GadgetSetSprite, Enabled, IsLoading, ShowPlusSign,
         ShowComingSoonText, CharacterGameItem, CharacterName, TagIcon, PowerAmount, PiecesDescription, ShowPower,
         ShowRatio, CanRankUp, IsFinalTeam, IsLegendary, IsPredefinedAttacker, SynergyNumber, ShowSynergyIcon,
         SynergyIconState, SynergyTags, HealthBar, RawHP, HealthBarActive, IsAlive, OnCharacterButtonPressed,
         OnCharacterButtonHold, OnSynergyIconPressed, HideSynergyIcon, characterIndex, _place);

static bool IsForSavedTeam() {
  return The<TeamSelectionFacade>()->CurrentTeamSelectionKind() == ETeamSelectionKind::CreateTeam;
}
static bool IsPreview() { return IsForSavedTeam() && The<TeamTabsFacade>()->IsPreviewContext(); }
static std::string NameOf(const GICharacter& character) { return GetLocalizedCharacterName(character.Name()); }

// ---- Showing and hiding

// Adds or removes everything that the slot listens to while it is shown.
template <class F>
void SelectedCharacterButtonViewModel::ForEachListener(F change) {
  if (const auto selection = The<TeamSelectionFacade>()) {
    change(selection->OnTeamCharacterChanged, Engine::Bind<&Self::UpdateSlotState>(this));
    change(selection->OnShowSynergiesTags, Engine::Bind<&Self::ShowSynergiesTags>(this));
    change(selection->OnHealthChanged, Engine::Bind<&Self::UpdatePersistentHp>(this));
  }
  if (const auto tabs = The<TeamTabsFacade>()) {
    change(tabs->OnChangeContext, Engine::Bind<&Self::UpdateEmptyMarks>(this));
  }
  if (const auto tags = The<CharacterHighlightedTagManager>()) {
    change(tags->OnTagsUpdated, Engine::Bind<&Self::UpdateTagIcon>(this));
  }
}

void SelectedCharacterButtonViewModel::OnShow() {
  InitializableViewModel::OnShow();
  ForEachListener([](auto& event, const auto& listener) { event.Add(listener); });
  UpdateSlotState();
}
void SelectedCharacterButtonViewModel::OnHide() {
  ForEachListener([](auto& event, const auto& listener) { event.Remove(listener); });
  UnloadEmplacedCharacter();
  InitializableViewModel::OnHide();
}

void SelectedCharacterButtonViewModel::UpdateSlotState() {
  _shownTags.clear();
  const Strength character = The<TeamSelectionFacade>()->GetPlayerTeam()->GetCharacterAtSlot(characterIndex);
  if (!character) {
    UnloadEmplacedCharacter();
  } else if (character != _emplacedCharacter) {
    LoadCharacter(character);
  }
  UpdateSynergyValue();
  UpdateEmptyMarks();
}

void SelectedCharacterButtonViewModel::UpdateEmptyMarks() {
  const bool isEmpty = !_emplacedCharacter, isPreview = IsPreview();
  ShowPlusSign = isEmpty && !isPreview;
  ShowComingSoonText = isEmpty && isPreview;
  if (!isPreview) IsLegendary = IsFinalTeam = false;
}

// ---- The character

void SelectedCharacterButtonViewModel::LoadCharacter(const Strength& character) {
  UnloadEmplacedCharacter();
  _emplacedCharacter = character;
  IsPredefinedAttacker = character->IsLent();
  CharacterGameItem = character->GameItem;
  CharacterName = NameOf(*character->GameItem);
  PowerAmount = character->Power();
  const auto info = The<CharacterFacade>()->GetCharacterByGameItemId(character->GameItem->Id());
  CanRankUp = info->CanUnlock();
  PiecesDescription = std::to_string(info->Pieces()) + "/" + std::to_string(info->PiecesToUnlock());
  UpdateTagIcon();
  UpdatePersistentHp();
  if (IsPredefinedAttacker) {
    ShowGadgets(*character, true);
  } else {
    ShowGadgets(character->GameItem->Id());
  }
  IsLoading = true;
  const auto factory = The<CharacterObjectFactoryUnlock>();
  _figure.Show(*factory, character->GameItem->Id(), FigurePlace::OnPodium(_place), factory->UILayer(),
               character->GameItem->RetrieveSkinIndex(character->Evolution()), Engine::Bind<&Self::HandleFigure>(this));
}

// Also called if the character's model can't be loaded: all else about the character is shown then.
void SelectedCharacterButtonViewModel::HandleFigure(const ShownCharacter::Handle& figure) {
  const bool isOwned = std::dynamic_pointer_cast<PlayerCharacterAttributeData>(_emplacedCharacter) != nullptr;
  IsLoading = false;
  Enabled = figure != nullptr;
  ShowPower = isOwned || IsPredefinedAttacker;
  ShowRatio = !ShowPower;
  for (auto* look : Owner().FindAllBelow<ILockableFigure>()) look->ShowLocked(ShowRatio);
  const GICharacter& character = *_emplacedCharacter->GameItem;
  if (IsPreview() && The<TeamTabsFacade>()->IsCharacterFromFinalTeam(character.Id())) {
    IsLegendary = character.Rarity() == ECharacterRarity::Legendary;
    IsFinalTeam = !IsLegendary;
  }
  const auto selection = The<TeamSelectionFacade>();
  const TagsByTarget tags = selection->GetTagsByTarget(characterIndex);
  if (!tags.empty()) selection->OnShowSynergiesTags.Raise(tags, /*calledByEnemyTazo=*/false);
}

void SelectedCharacterButtonViewModel::UnloadEmplacedCharacter() {
  _figure.Clear();
  _emplacedCharacter = nullptr;
  _tagsToShow.clear();
  HideGadgets();
  ClearBindings();
}

// The tag that the current event highlights, or else that of the character's region.
void SelectedCharacterButtonViewModel::UpdateTagIcon() {
  if (!_emplacedCharacter) return;
  const std::string& id = _emplacedCharacter->GameItem->Id();
  const std::string special = The<CharacterHighlightedTagManager>()->GetTag(id);
  const auto data = VadovDataProviderFactory::GetFactory()->GetCharacterDataProvider()->GetCharacterData(id);
  TagIcon = !special.empty() ? special : data ? CharacterUtils::GetCharacterRegionTag(data->CombatTags) : "";
}

// ---- Synergies

void SelectedCharacterButtonViewModel::UpdateSynergyValue() {
  const int32_t number = The<TeamSelectionFacade>()->GetReceivedSynergyNumber(characterIndex);
  if (SynergyNumber == number) return;
  SynergyNumber = number;
  ShowSynergyIcon = number > 0;
  if (number > 0) SynergyIconState = "new_synergy";
}
void SelectedCharacterButtonViewModel::HideSynergyIcon() { ShowSynergyIcon = false; }

// Tags of several characters that arrive in the same frame are shown together.
void SelectedCharacterButtonViewModel::ShowSynergiesTags(const TagsByTarget& tagsByTarget, bool calledByEnemyTazo) {
  if (!_emplacedCharacter) return;
  const auto own = tagsByTarget.find(_emplacedCharacter->GameItem->HashId());
  if (own == tagsByTarget.end()) return;
  const bool isScheduled = !_tagsToShow.empty();
  for (const std::string& tag : own->second) {
    if (!_shownTags.insert(tag).second && !calledByEnemyTazo) continue;
    _tagsToShow += Localized(tag) + "\n";
  }
  if (isScheduled || _tagsToShow.empty()) return;
  Morvent::EventProxy::InvokeNextFrame(Engine::Bind<&Self::ShowPendingTags>(this), this);
}
void SelectedCharacterButtonViewModel::ShowPendingTags() {
  if (_tagsToShow.empty()) return;
  _tagsToShow.pop_back();
  SynergyTags = std::exchange(_tagsToShow, "");
  if (const auto animator = Owner().Find<Engine::Animator>()) animator->SetTrigger("show_tags");
}

// ---- Health after earlier battles

void SelectedCharacterButtonViewModel::UpdatePersistentHp() {
  const auto health = The<TeamSelectionFacade>()->HealthBarOf(_emplacedCharacter, /*isDefender=*/false);
  HealthBarActive = health.has_value();
  if (!health) return;
  HealthBar = health->CurrentPercentageHp / 100;
  RawHP = int32_t(HealthBar.Value() * health->MaxHp);
  IsAlive = health->IsAlive;
}

// ---- Taps

bool SelectedCharacterButtonViewModel::ShowIfPredefined() const {
  if (!IsPredefinedAttacker) return false;
  UIManager::Instance().ChangeState(UIStateConstants::POPUP_ADVANCED_CHARACTER_INFO, _emplacedCharacter);
  return true;
}
void SelectedCharacterButtonViewModel::OnCharacterButtonPressed() {
  if (!ShowIfPredefined()) The<TeamSelectionFacade>()->OpenCharacterSelectionPopup(characterIndex);
}
void SelectedCharacterButtonViewModel::OnCharacterButtonHold() {
  if (!_emplacedCharacter || ShowIfPredefined()) return;
  The<TeamSelectionFacade>()->OpenCharacterDetailsScreen(_emplacedCharacter->GameItem->Id());
}
void SelectedCharacterButtonViewModel::OnSynergyIconPressed() {
  if (!_emplacedCharacter) return;
  UIManager::Instance().ChangeState(
      TeamsStates::SYNERGY_POPUP, The<CharacterFacade>()->GetCharacterByGameItemId(_emplacedCharacter->GameItem->Id()));
}

}  // namespace Quib
