#include "source/Features/Characters/Stage/PrizeCharacterViewModel.h"

#include "engine/animation/Animator.h"
#include "source/Common/Components/PositionReference.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Sound/IAudioPlayerFacade.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterMessages.h"
#include "source/Features/Characters/CharacterQualityModel.h"
#include "source/Features/Characters/Figures/CharacterObjectFactoryUnlock.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Collection/CollectionMessages.h"
#include "source/Features/Gacha/GachaMessages.h"
#include "source/Features/Missions/MissionsFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;

DESCRIBE(PrizeCharacterViewModel, ViewModel, Unlocked, CharacterReady, CharacterLevel, FragmentUpText,
         CharacterLevelUpAnimationEnded, CharacterRankUpAnimationEnded, PlayRankUpSting, _place,
         TargetRankUpStarPosition);

void PrizeCharacterViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  using Self = PrizeCharacterViewModel;
  ListenWhileShown<&Self::HandleSelection, &Self::HandleLevelUp, &Self::HandleRankUp, &Self::HandleReveal>(this);
}
void PrizeCharacterViewModel::OnShow() {
  ViewModel::OnShow();
  Load();
}
void PrizeCharacterViewModel::OnHide() {
  _character.Clear();
  ViewModel::OnHide();
}
void PrizeCharacterViewModel::HandleSelection(const CollectionSelectedCharacterChanged&) { Load(); }

void PrizeCharacterViewModel::Load() {
  const auto character = The<CollectionFacade>()->GetSelectedCharacterInfo();
  if (!character) return;
  Unlocked = character->Unlocked();
  ShowLevel(character->Level());
  const int32_t skin = character->GameItem->RetrieveSkinIndex(character->Unlocked() ? character->Evolution() : 0);
  if (_character.IsCurrent(character->GameItemId(), skin)) return;
  CharacterReady = false;
  const auto factory = The<CharacterObjectFactoryUnlock>();
  _character.Show(
      *factory, character->GameItemId(), FigurePlace::OnPodium(_place), factory->UILayer(), skin,
      Engine::Bind(this, [this](const ShownCharacter::Handle& figure) { CharacterReady = figure != nullptr; }));
}

void PrizeCharacterViewModel::ShowLevel(int32_t level) {
  std::string text = Localized("ui_text_char_stat_screen_level");
  const size_t place = text.find("<x>");
  if (place != std::string::npos) text.replace(place, 3, std::to_string(level));
  CharacterLevel = text;
}

// ---- A new character: shown on the screen that reveals it, and again on the next one

void PrizeCharacterViewModel::HandleReveal(const CharacterPiecePrizeMessage& step) {
  if (step.State != CharacterPiecePrizeMessage::EState::TriggerAnims && !step.FinishedUnlock) return;
  Unlocked = true;
  if (const auto animator = _character.Animator()) animator->SetTrigger("unlock");
  const auto missions = step.FinishedUnlock ? The<MissionsFacade>() : nullptr;
  if (missions) missions->TryShowRewardTierPopup(1);
}

// ---- Upgrades

bool PrizeCharacterViewModel::Celebrate(const char* trigger, float secondsUntilRewards) {
  const auto surroundings = Owner().Find<Engine::Animator>();
  if (!_character.Instance() || !surroundings) return false;
  if (const auto animator = _character.Animator()) animator->SetTrigger("unlock");
  surroundings->SetTrigger(trigger);
  if (const auto missions = The<MissionsFacade>()) missions->TryShowRewardTierPopup(secondsUntilRewards);
  return true;
}

void PrizeCharacterViewModel::HandleLevelUp(const CharacterLevelUpMessage& message) {
  ShowLevel(message.NextLevel);
  if (!Celebrate("level_up", 4)) CharacterLevelUpAnimationEnded();
}
void PrizeCharacterViewModel::CharacterLevelUpAnimationEnded() {
  MessageRouter::RaiseMessage(Quib::CharacterLevelUpAnimationEnded{});
}

void PrizeCharacterViewModel::HandleRankUp(const CharacterRankUpMessage& message) {
  _rankUp = message.AnimationInfo;
  if (TargetRankUpStarPosition) {
    const std::string star = "stats_star_" + std::to_string(_rankUp->OriginalStars.Fragments + 1);
    TargetRankUpStarPosition->SetPosition(PositionReferenceCache::Instance().Get(star));
  }
  FragmentUpText =
      Localized(_rankUp->TargetQualityIsMax ? "ui_char_screen_rank_max_feedback" : "ui_char_screen_rank_up_feedback");
  if (!Celebrate("rank_up", _rankUp->HasNewStar || _rankUp->TargetQualityIsMax ? 8.5f : 3)) {
    CharacterRankUpAnimationEnded();
  }
}
void PrizeCharacterViewModel::CharacterRankUpAnimationEnded() {
  FragmentUpText = "";
  MessageRouter::RaiseMessage(Quib::CharacterRankUpAnimationEnded{_rankUp});
}
void PrizeCharacterViewModel::PlayRankUpSting() {
  const auto audio = The<IAudioPlayerFacade>();
  if (audio) audio->Play2DAndForget(_rankUp->TargetQualityIsMax ? "sting_ui_char_rankup_max" : "sting_ui_char_rankup");
}

}  // namespace Quib
