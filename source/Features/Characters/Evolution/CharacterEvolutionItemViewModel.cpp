/*
 * Draws one evolution from its EvolutionModel and runs the course of evolving. SetData only stores
 * the model, so it has to come before OnShow, which draws. Draw also runs on inventory messages
 * and when the advanced configuration has been requested. Evolve starts a routine that sends the
 * request, plays the animation, waits for both and raises the message on which
 * CharacterEvolutionViewModel fetches its list again. Meanwhile IsWaitingEvolveRequestResponse
 * keeps the card unchanged and blocks a second start.
 */
#include "source/Features/Characters/Evolution/CharacterEvolutionItemViewModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/Skills/ISkill.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Characters/CharacterBadges.h"
#include "source/Features/Characters/CharacterMessages.h"
#include "source/Features/Characters/CharacterSkillModel.h"
#include "source/Features/Characters/CharacterStatValuesModel.h"
#include "source/Features/StatBoosts/TuneUpsFacade.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/BattleData/TuneUpStatsData.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Screens/ScreenMessages.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;

DESCRIBE(CharacterEvolutionItemViewModel, ViewModel, HasData, IsNextEvolution, CanEvolve, HasSkinUnlock,
         HasSkillOrStatUnlock, IsLockedAdvStat, IsStatAndUnlocked, UnlockedSkillOrStatIsActive, UnlockedSkillIsActive,
         UnlockedStatIsActive, IsWaitingEvolveRequestResponse, TriggerEvolveAnimation, TriggerSkipAnimation,
         NumberOfArrows, EvolutionLevel, Title, UnlockedSkillName, UnlockedSkillDescription, UnlockedSkillType, Attack,
         Defense, Health, Speed, NextAttack, NextDefense, NextHealth, NextSpeed, AttackUp, DefenseUp, HealthUp, SpeedUp,
         UnlockedSkill, SkillTypeColor, SkillIconAddGreyColor, NotificationBadge, Requirements, GameCharacter,
         SkinUnlock, TazoIndex, Evolve, FindResources, ShowDetails, SkipAnimation, SetSkillAnimationEnded,
         _disabledTextColor, _attackTextColor, _passiveTextColor, _enabledGreyColor, _disabledGreyColor);

// The evolution continues after this time, even if the animation's end is missing.
static constexpr float _longestClip = 5;

void CharacterEvolutionItemViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&CharacterEvolutionItemViewModel::HandleItems>(this);
  // Whether advanced evolutions are available decides colors, disc and arrows, so the card is
  // drawn again. After OnHide the model is null, and Draw then only sets HasData to false.
  The<TuneUpsFacade>()->RequestAdvTuneUpCfgFinished().Add(Engine::Bind<&CharacterEvolutionItemViewModel::Draw>(this));
}

void CharacterEvolutionItemViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  // Data of another type makes the model null, and the card then shows that it has no data.
  _evolution = data.TryShare<EvolutionModel>();
}
void CharacterEvolutionItemViewModel::OnShow() {
  ViewModel::OnShow();
  Draw();
}
void CharacterEvolutionItemViewModel::OnHide() {
  ViewModel::OnHide();
  // Ends a running PlayEvolution before it lets the cards scroll again or reports the end.
  // CharacterEvolutionViewModel::OnShow switches the scrolling back on.
  StopAllRoutines();
  ClearBindings();
  _evolution = nullptr;
}

// ---- What the card shows

void CharacterEvolutionItemViewModel::Draw() {
  HasData = _evolution != nullptr;
  if (!_evolution || IsWaitingEvolveRequestResponse) return;  // the card stays unchanged during its animation
  // There is an object even if the evolution unlocks nothing, because the constructor of
  // EvolutionModel creates one in either case.
  const CharacterSkillModel& unlocked = *_evolution->UnlockedSkill;
  const GICharacter& character = *_evolution->GameCharacter();
  const bool isAdvanced = The<TuneUpsFacade>()->IsAdvTuneUpAvailable();
  const bool isStat = unlocked.IsActiveStat(), isSkill = unlocked.IsActiveSkill();
  IsNextEvolution = _evolution->IsNextEvolution();
  CanEvolve = _evolution->CanEvolve();
  IsLockedAdvStat = !isAdvanced;
  UnlockedSkillOrStatIsActive = isStat || isSkill;
  UnlockedSkillIsActive = isSkill;
  UnlockedStatIsActive = isStat;
  IsStatAndUnlocked = isAdvanced && isStat;
  NumberOfArrows = isStat ? GetNumberOfArrowsEnabled() : 0;
  EvolutionLevel = _evolution->EvolutionLevel;
  Title = Localized("tune_up_card_header", _evolution->EvolutionLevel);
  if (isStat && !isAdvanced) {
    TazoIndex.Clear();
  } else {
    TazoIndex = Indexed2DValue{int32_t(character.Rarity()), _evolution->EvolutionLevel};
  }

  // The skill's icon comes first, then that of the stats; with neither the text is empty.
  UnlockedSkill = unlocked.Skill ? unlocked.Skill->Icon : unlocked.TuneUpStat ? unlocked.TuneUpStat->Icon : "";
  UnlockedSkillName = unlocked.Name;
  UnlockedSkillDescription = unlocked.Description;
  UnlockedSkillType = unlocked.SkillType;
  // Cards after the next evolution are greyed out, and so is a stat evolution while advanced ones
  // aren't available. Among the others, active stats and skills get the attack color and the rest
  // the passive one.
  const bool isDisabled = !IsNextEvolution || (isStat && !isAdvanced);
  SkillTypeColor = isDisabled ? _disabledTextColor : isStat || isSkill ? _attackTextColor : _passiveTextColor;
  SkillIconAddGreyColor = isDisabled ? _disabledGreyColor : _enabledGreyColor;

  const int32_t level = _evolution->EvolutionLevel;
  // Compares with the level just before this card, not with the character's present one: the card
  // of evolution 4 shows the values at 3 and at 4.
  ShowStatGain(*this, _evolution->StatsAt(level - 1), _evolution->StatsAt(level));

  Requirements = _evolution->Requirements;
  GameCharacter = _evolution->GameCharacter();
  HasSkinUnlock = _evolution->HasSkinUnlock;
  HasSkillOrStatUnlock = _evolution->HasSkillOrStatUnlock();
  // Without a skin unlock this is a default value. The lock is set on a copy, so the model stays
  // as it is.
  CharacterSkinInfo skin = _evolution->SkinUnlock.value_or(CharacterSkinInfo());
  skin.IsLocked = !IsNextEvolution;
  SkinUnlock = skin;
  // The badge is looked up by character, not by evolution level.
  NotificationBadge = InGameNotificationUtils::FormatSingle(
      NotificationBadgeManager::Instance().GetNotificationValue<CharacterEvolutionNotificationBadgeNode>(
          character.Id()));
}

// Every third evolution raises the stats most.
int32_t CharacterEvolutionItemViewModel::GetNumberOfArrowsEnabled() const {
  // Indexed by the remainder: level 3 gives 0 and three arrows, level 4 gives 1 and none, level 5
  // gives 2 and one.
  static constexpr int32_t arrows[] = {3, 0, 1};
  return arrows[_evolution->EvolutionLevel % 3];
}

void CharacterEvolutionItemViewModel::FindResources() {
  if (_evolution) _evolution->FindResources();
}
void CharacterEvolutionItemViewModel::ShowDetails() {
  // The flag decides, because UnlockedSkill exists even when there is nothing to explain.
  if (_evolution && _evolution->HasSkillOrStatUnlock()) _evolution->UnlockedSkill->ShowDetails();
}

// ---- The character evolves

void CharacterEvolutionItemViewModel::LetScroll(bool isOn) {
  // Moves the cards back to the start in both cases, when scrolling stops and when it resumes.
  MessageRouter::RaiseMessage(ScrollRectResetMessage{.EnableScrollMovement = isOn, .ResetScrollPosition = true});
}

void CharacterEvolutionItemViewModel::Evolve() {
  // Asks the model rather than the CanEvolve binding, which keeps its value from the last Draw.
  // The flag turns away a second tap during the animation.
  if (_evolution && _evolution->CanEvolve() && !IsWaitingEvolveRequestResponse) StartRoutine(PlayEvolution());
}

Engine::Routine CharacterEvolutionItemViewModel::PlayEvolution() {
  // Stands before all changes to the card, so a refused request leaves nothing to undo.
  if (!_evolution->Evolve()) co_return;  // the previous request is still pending
  MessageRouter::RaiseMessage(SkillUpdateMessage{});
  LetScroll(false);
  // Held until the routine ends, so that inventory messages can't redraw the card in the middle of
  // the animation.
  const auto waits = GuardFlag(IsWaitingEvolveRequestResponse);
  // Cleared before the trigger starts the animation; the end of an earlier one would otherwise
  // finish the wait at once.
  _isAnimationOver = false;
  TriggerSkipAnimation = false;
  TriggerEvolveAnimation = true;
  // A copy, so the second wait stays with this character whatever model the card holds by then.
  const std::string id = _evolution->GameCharacter()->Id();
  const double latest = Engine::Time::Now() + _longestClip;
  // Started at second 100, this waits for SetSkillAnimationEnded or until just after second 105.
  co_await Engine::Until([this, latest] { return _isAnimationOver || Engine::Time::Now() > latest; });
  // The animation may end before the upgrade does. Without this wait the message below could lead
  // to a list that still has the old evolution. There is no time limit here.
  co_await Engine::Until([id] { return !The<TuneUpsFacade>()->IsUpgrading(id); });
  TriggerEvolveAnimation = false;
  LetScroll(true);
  // Comes last, since its receiver fetches the list and replaces what this card shows.
  MessageRouter::RaiseMessage(OnFinishCharacterEvolutionMessage{});
}

void CharacterEvolutionItemViewModel::SkipAnimation() {
  // Only asks the animation to skip. The routine goes on once the animation reports its end or the
  // time is up.
  if (!TriggerSkipAnimation) TriggerSkipAnimation = true;
}
void CharacterEvolutionItemViewModel::SetSkillAnimationEnded() { _isAnimationOver = true; }

}  // namespace Quib
