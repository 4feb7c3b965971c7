#include "source/Features/LoginCalendar/Screen/LoginCalendarChasePrizeViewModel.h"

#include "engine/animation/Animator.h"
#include "engine/core/Text.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/BattleView/Stage/CharacterModelScaleData.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharacterQualityModel.h"
#include "source/Features/Characters/Figures/CharacterModelRotation.h"
#include "source/Features/Characters/Figures/CharacterObjectFactoryUnlock.h"
#include "source/Features/LoginCalendar/LoginCalendarFacade.h"
#include "source/Features/LoginCalendar/Screen/LoginCalendarHubViewModel.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Self = LoginCalendarChasePrizeViewModel;

DESCRIBE(LoginCalendarChasePrizeViewModel, InitializableViewModel, IsCharacterPrize, CharacterName, CharacterRarity,
         CharacterStars, ShowCharacterPieces, ShowCharacterFindButton, CharacterPiecesBar, CharacterPiecesLabel,
         ShowLoadingWheel, ShowSpawnEffect, CharacterSpotlightAnimationName, PrizeImage, PrizeDescription, _place,
         _inAnimationName, _outAnimationName);

void LoginCalendarChasePrizeViewModel::Initialize() {
  _defaultScale = _place->LocalScale();
  const auto scales = The<CharacterModelScaleData>();
  scales->OnInitialized.Add(Engine::Bind<&Self::ScaleCharacter>(this));
  scales->Initialize();
}

std::shared_ptr<LoginCalendarInfo> LoginCalendarChasePrizeViewModel::ShownCalendar() const {
  const auto hub = Owner().FindAbove<LoginCalendarHubViewModel>();
  return hub ? hub->SelectedCalendar() : nullptr;
}

void LoginCalendarChasePrizeViewModel::UpdateView() {
  const auto calendar = ShownCalendar();
  if (!calendar) return;
  Clear();
  CharacterModelRotation::OnClicked.Add(Engine::Bind<&Self::PlayCharacterAnimation>(this));
  IsCharacterPrize = calendar->CalendarPrizeType == ELoginCalendarPrizeType::Character3DModel;
  IsCharacterPrize ? SetupCharacter(*calendar) : SetupPrizeImage(*calendar);
}

void LoginCalendarChasePrizeViewModel::OnHide() {
  InitializableViewModel::OnHide();
  CharacterSpotlightAnimationName = _outAnimationName;
  Clear();
}

void LoginCalendarChasePrizeViewModel::Clear() {
  _character.Clear();
  PrizeImage = "";
  ShowLoadingWheel = ShowSpawnEffect = false;
  CharacterModelRotation::OnClicked.Remove(Engine::Bind<&Self::PlayCharacterAnimation>(this));
}

void LoginCalendarChasePrizeViewModel::SetupPrizeImage(const LoginCalendarInfo& calendar) {
  ShowCharacterFindButton = false;
  const auto text = calendar.LocalizationMapKeys.find("MERCHANDISING_DESCRIPTION");
  if (text != calendar.LocalizationMapKeys.end()) PrizeDescription = text->second;
  PrizeImage = calendar.ChasePriceIconUrl;
}

// ---- The character

void LoginCalendarChasePrizeViewModel::SetupCharacter(const LoginCalendarInfo& calendar) {
  const auto character = The<CharacterFacade>()->GetCharacterByGameItemId(calendar.CharacterId);
  ShowCharacterFindButton = ShowCharacterPieces = false;
  if (!character) return QuibDebug::LogError("There is no character for the calendar: " + calendar.CharacterId);
  CharacterSpotlightAnimationName = _inAnimationName;
  _characterName = character->GameItem->Name();
  CharacterName = character->GameItem->LocalizableName();
  CharacterRarity =
      "character_screen_side_menu_rarity_" + Engine::ToLower(Engine::EnumName(character->GameItem->Rarity()));
  const CharacterQualityModel quality(character);
  const bool isOwned = character->Unlocked();
  CharacterStars = isOwned ? character->Stars() : character->GetStarsFromRarity();
  ShowCharacterPieces = isOwned;
  if (isOwned) {
    CharacterPiecesBar = quality.CharacterPiecesProportion();
    CharacterPiecesLabel = quality.GetCharacterPiecesLabel();
  }
  ShowCharacterFindButton = !isOwned || !quality.IsQualityMaxedOut();
  ShowLoadingWheel = true;
  const auto factory = The<CharacterObjectFactoryUnlock>();
  _character.Show(*factory, calendar.CharacterId, FigurePlace::OnPodium(_place), factory->UILayer(), 0,
                  Engine::Bind<&Self::HandleCharacter>(this));
}

void LoginCalendarChasePrizeViewModel::HandleCharacter(const ShownCharacter::Handle& figure) {
  ShowLoadingWheel = false;
  if (!figure) return;
  ShowSpawnEffect = true;
  ScaleCharacter();
}

// Also plays the character's greeting: once for each calendar, or at each visit if the animation is a special one.
void LoginCalendarChasePrizeViewModel::ScaleCharacter() {
  const auto scales = The<CharacterModelScaleData>();
  if (!_character.Instance()) return;
  _place->SetLocalScale(_defaultScale * scales->Of(_characterName));
  const auto calendar = ShownCalendar();
  if (!calendar) return;
  if (calendar->IsSpecialCharacterAnimation) {
    PlayCharacterAnimation();
  } else if (!calendar->HasPlayedFeedbackAnimationOnce) {
    PlayCharacterAnimation();
    The<LoginCalendarFacade>()->MarkSeenFeedbackAnimation(calendar);
  }
}

void LoginCalendarChasePrizeViewModel::PlayCharacterAnimation() {
  const auto animator = _character.Animator();
  const auto calendar = ShownCalendar();
  if (!animator || !calendar) return;
  const bool isNew = !animator->IsInitialized();
  if (calendar->IsSpecialCharacterAnimation) {
    if (isNew || !animator->State().IsNamed("special")) animator->SetTrigger("special");
  } else if (isNew || animator->State().IsNamed("idle")) {
    animator->SetTrigger("unlock");
  }
}

}  // namespace Quib
