/*
 * Shows an event on a card and keeps its time, badges and leaderboard progress up to date until it
 * is hidden. OnShow sets the texts and starts loading the palette; ApplyPalette then either plays
 * an intro first or goes straight to ShowAssetDetails, which sets the final picture and ends with
 * the milestone. Most choices depend on whether the event is previewed and, if so, whether it is
 * still marked as coming soon. The leaderboard part waits until both the loading and the intro are
 * over.
 */
#include "source/Features/Zaph/Event/ZaphEventDescriptionCardViewModel.h"

#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Zaph/ZaphBadges.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphStates.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ZaphEventDescriptionCardViewModel, InitializableViewModel, EventName, Description, RemainingTime, TimerText,
         HasTimer, IsPreview, NotificationBadge, ShowCheckmarkNotificationBadge, IsCharacter, IsBossKnown, BossName,
         EventCardIsLoading, UIPalette, MainImage, MainMaterial, MainIconColor, ShowLights, TotemIconPath,
         TotemIconShaderParameter, TotemComingSoonTrigger, EventIntroAnimationTrigger, MilestoneAnimationTrigger,
         IsLeaderboardEventAvailable, MilestoneTitle, MilestoneProgressionText, MilestoneProgression, LeaderboardIcon,
         OnCardClick, OnEventCardClicked, _mainMaterial, _silhouetteMaterial, _previewColor, _comingSoonColor,
         _highlightColor, _introAnimationTime);

// ---- Lifecycle

void ZaphEventDescriptionCardViewModel::OnShow() {
  CardOf::OnShow();
  if (!_data) return;
  // ShowIntro sets other triggers and doesn't set them back when it ends, so a card that is shown
  // again has to start from the idle ones here.
  EventIntroAnimationTrigger = "totem_ui_box_idle";
  MilestoneAnimationTrigger = "hub_milestone_idle";
  IsPreview = IsPreviewed();
  // Must be known before LoadPalette, because ApplyPalette uses it to decide on the intro.
  IsCharacter = _data->Totem->IsBossBattle();
  ShowTexts();
  LoadPalette();
  NotificationBadgeManager::Instance().Counted.Add(Engine::Bind<&ZaphEventDescriptionCardViewModel::ShowBadges>(this));
  ShowBadges();
  The<EventLeaderboardFacade>()->OnEventListHasChanged().Add(
      Engine::Bind<&ZaphEventDescriptionCardViewModel::ShowMilestone>(this));
}

void ZaphEventDescriptionCardViewModel::OnHide() {
  The<EventLeaderboardFacade>()->OnEventListHasChanged().Remove(
      Engine::Bind<&ZaphEventDescriptionCardViewModel::ShowMilestone>(this));
  NotificationBadgeManager::Instance().Counted.Remove(
      Engine::Bind<&ZaphEventDescriptionCardViewModel::ShowBadges>(this));
  DownloadableAssetHelper::DownloadAndFillRawImage("", this, LeaderboardIcon);
  _clock.Clear();
  // Ends the wait in ShowIntro, which could otherwise go on to ShowAssetDetails for a hidden card.
  Engine::Routines::Stop(_intro);
  _paletteLoader.Dispose();
  UIPalette = nullptr;
  MainImage = nullptr;
  IsLeaderboardEventAvailable = false;
  CardOf::OnHide();
}

void ZaphEventDescriptionCardViewModel::ShowTexts() {
  // IsComingSoon counts just for a preview; once the event has left that state, the flag is
  // ignored and the regular texts are used.
  const bool isFarAway = IsPreviewed() && _data->IsComingSoon;
  EventName = Localized(isFarAway       ? _data->ComingSoonTitleKey
                        : IsPreviewed() ? _data->PreviewTitleKey
                                        : _data->TitleKey);
  Description = Localized(isFarAway       ? _data->ComingSoonDescriptionKey
                          : IsPreviewed() ? _data->PreviewDescriptionKey
                                          : _data->DescriptionKey);
  ShowTime();
  const auto boss = The<GameItemFacade>()->GetGameItemById<GICharacter>(_data->Totem->TotemBossId);
  // Also guards the next line: the name is read from the boss just when this is true, so an id
  // without a character gives an empty name.
  IsBossKnown = boss && !IsPreviewed();
  BossName = IsBossKnown ? GetLocalizedCharacterName(boss->Name()) : "";
}

void ZaphEventDescriptionCardViewModel::ShowTime() {
  // A preview counts down to the start, other states to the end. ShowTime is also the callback of
  // _clock; if the date has been reached but the state is still the same, the difference is no
  // longer positive and the timer disappears.
  const int64_t change = IsPreviewed() ? _data->StartDate : _data->EndDate;
  TimerText = IsPreviewed() ? "zaphrnd_event_starts_in" : "zaphrnd_event_ends_in";
  HasTimer = The<GlobalTimeFacade>()->GetDifferenceInSeconds(change) > 0;
  HasTimer ? _clock.Set(change) : _clock.Clear();
}

// ---- The boss's picture

void ZaphEventDescriptionCardViewModel::LoadPalette() {
  // Set before the request, so that a callback that comes at once isn't overwritten and the card
  // doesn't stay in its loading state.
  EventCardIsLoading = true;
  _paletteLoader.LoadPaletteAsync(_data->PaletteAssetPath,
                                  Engine::Bind<&ZaphEventDescriptionCardViewModel::ApplyPalette>(this));
}

// Also called if the palette can't be loaded: the card is then shown without it.
void ZaphEventDescriptionCardViewModel::ApplyPalette(const PaletteAsset& loaded) {
  // Cleared first, because ShowMilestone, reached through ShowAssetDetails, does nothing while
  // this is true.
  EventCardIsLoading = false;
  UIPalette = loaded.Palette;
  const bool isNew = The<ZaphEventFacade>()->ShouldShowEventAnimation(_data->Id);
  // The intro needs a palette, as ShowIntro takes its picture from there without a null check.
  if (isNew && !IsPreviewed() && IsCharacter && loaded.Palette) {
    _intro = StartRoutine(ShowIntro());
  } else {
    ShowAssetDetails();
  }
}

Engine::Routine ZaphEventDescriptionCardViewModel::ShowIntro() {
  EventIntroAnimationTrigger = "totem_ui_box";
  MilestoneAnimationTrigger = "hub_milestone";
  MainMaterial = _mainMaterial;
  MainImage = UIPalette.Value()->SecondaryImage;
  ShowColorAndLight();
  co_await Engine::Seconds(_introAnimationTime);
  // Reset before the final step; otherwise ShowMilestone would still see a running intro and
  // return early.
  _intro = {};
  ShowAssetDetails();
}

void ZaphEventDescriptionCardViewModel::ShowAssetDetails() {
  if (!IsCharacter) {
    TotemIconPath = _data->Totem->ImagePath;
    TotemIconShaderParameter = 0;
    TotemComingSoonTrigger = true;
  }
  ShowColorAndLight();
  const bool isSilhouette = IsPreviewed() && !_data->IsComingSoon;
  const bool isFarAway = IsPreviewed() && _data->IsComingSoon;
  const auto palette = UIPalette.Value();
  MainMaterial = isSilhouette ? _silhouetteMaterial : _mainMaterial;
  // A preview that is coming soon shows the secondary picture with the main material, a nearer
  // preview the main picture as a silhouette, and other states the main picture with the main
  // material. Without a palette there is no picture.
  MainImage = !palette ? nullptr : isFarAway ? palette->SecondaryImage : palette->MainImage;
  ShowMilestone();
}

void ZaphEventDescriptionCardViewModel::ShowColorAndLight() {
  const bool isFarAway = IsPreviewed() && _data->IsComingSoon;
  if (!isFarAway) ShowLights = IsPreviewed();
  MainIconColor = isFarAway ? _comingSoonColor : IsPreviewed() ? _previewColor : _highlightColor;
}

// ---- The leaderboard

void ZaphEventDescriptionCardViewModel::ShowMilestone() {
  // A change of the event list during the loading or the intro isn't lost, since ShowAssetDetails
  // calls this method again afterwards.
  if (!_data || IsPreviewed() || EventCardIsLoading || _intro.IsRunning()) return;
  const auto info = The<EventLeaderboardFacade>()->GetEventLeaderboardInfo(_data->RelatedLeaderboardInstanceId);
  IsLeaderboardEventAvailable = info != nullptr;
  if (!info || !info->Config) return;
  const auto& config = *info->Config;
  DownloadableAssetHelper::DownloadAndFillRawImage(config.ScoreIcon, this, LeaderboardIcon);
  // Leaves here without milestones, because the aim below may fall back to the last one, which an
  // empty list doesn't have.
  if (config.Milestones.empty()) {
    MilestoneTitle = MilestoneProgressionText = "";
    MilestoneProgression = 0;
    return;
  }
  MilestoneTitle = EventLeaderboardFacade::GetMilestoneTitle(*info);
  const int32_t score = info->Competitor.Score;
  const auto* next = info->NextMilestone();
  // When no next milestone is left, the last one stays the aim: with a last milestone of 300, a
  // score of 350 is shown against 300.
  const int32_t aim = (next ? *next : config.Milestones.back()).MilestoneScore;
  const auto text = [](int32_t points) { return StringUtils::ToUnitPresentation(std::to_string(points), 7); };
  MilestoneProgression = EventLeaderboardFacade::GetPlayerMilestoneProgression(score, aim);
  MilestoneProgressionText = text(score) + "/" + text(aim);
}

// ---- Badges and taps

void ZaphEventDescriptionCardViewModel::ShowBadges() {
  auto& badges = NotificationBadgeManager::Instance();
  // The checkmark takes precedence: if the event has both kinds of notification, the plain badge
  // stays off, so the two are never on together.
  const bool hasAchieved = badges.GetNotificationValue<ZaphAchievementsNotificationBadgeNode>(_data->Id) > 0;
  ShowCheckmarkNotificationBadge = hasAchieved;
  NotificationBadge = !hasAchieved && badges.GetNotificationValue<ZaphEventNotificationBadgeNode>(_data->Id, true) > 0;
}

void ZaphEventDescriptionCardViewModel::OnCardClick() {
  // Outside the event hub's UI state, a tap on the card does nothing.
  if (_data && UIManagerUtils::IsAtUIState(ZaphStates::ZAPH_EVENT_HUB)) {
    The<ZaphEventFacade>()->OpenZaphEvent(_data);
  }
}
void ZaphEventDescriptionCardViewModel::OnEventCardClicked() {
  if (_data) The<ZaphEventFacade>()->OpenRelatedLeaderboardPopup(*_data);
}

}  // namespace Quib
