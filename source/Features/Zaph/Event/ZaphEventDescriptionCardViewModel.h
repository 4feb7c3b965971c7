#pragma once

#include "engine/core/Routine.h"
#include "engine/render/Material.h"
#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/ViewModels/CardOf.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Game/Screens/UIPaletteLoader.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

// The card of an event: its boss, the time left, and the alliance's score in its leaderboard.
class ZaphEventDescriptionCardViewModel : public CardOf<ZaphEventInfo> {
 public:
  PropertyBinding<std::string> EventName, Description;
  PropertyBinding<std::string> RemainingTime, TimerText;  // the second one: a key
  PropertyBinding<bool> HasTimer;                         // false: the next date (start or end) is unknown or past
  PropertyBinding<bool> IsPreview;
  PropertyBinding<bool> NotificationBadge, ShowCheckmarkNotificationBadge;  // the event is new; a reward can be claimed

  // ---- The boss's picture: of a character, or of an object
  PropertyBinding<bool> IsCharacter;
  PropertyBinding<bool> IsBossKnown;  // the boss is a character, and no longer a secret
  PropertyBinding<std::string> BossName;
  PropertyBinding<bool> EventCardIsLoading;
  PropertyBinding<Engine::Ref<UIPaletteAsset>> UIPalette;
  PropertyBinding<Engine::Ref<Engine::Texture>> MainImage;
  PropertyBinding<Engine::Ref<Engine::Material>> MainMaterial;
  PropertyBinding<Engine::Color> MainIconColor;
  PropertyBinding<bool> ShowLights;
  PropertyBinding<std::string> TotemIconPath;
  PropertyBinding<float> TotemIconShaderParameter;
  PropertyBinding<bool> TotemComingSoonTrigger;
  PropertyBinding<std::string> EventIntroAnimationTrigger, MilestoneAnimationTrigger;

  // ---- The leaderboard of the alliances
  PropertyBinding<bool> IsLeaderboardEventAvailable;
  PropertyBinding<std::string> MilestoneTitle, MilestoneProgressionText;
  PropertyBinding<float> MilestoneProgression;
  PropertyBinding<RawImageBindingSetup> LeaderboardIcon;

  void OnShow() override;
  void OnHide() override;
  void OnCardClick();
  void OnEventCardClicked();  // opens the leaderboard

 private:
  bool IsPreviewed() const { return _data->State == ELiveOpsEventState::Preview; }
  void ShowTexts();
  void ShowTime();
  void LoadPalette();
  void ApplyPalette(const PaletteAsset& loaded);
  Engine::Routine ShowIntro();
  void ShowAssetDetails();
  void ShowColorAndLight();
  void ShowMilestone();
  void ShowBadges();

  Engine::Ref<Engine::Material> _mainMaterial, _silhouetteMaterial;
  Engine::Color _previewColor{0, 0, 0, 1}, _comingSoonColor{0, 0, 0, 1}, _highlightColor{0, 0, 0, 1};
  float _introAnimationTime = 2;  // seconds
  ServerCountdown _clock{RemainingTime, Engine::Bind<&ZaphEventDescriptionCardViewModel::ShowTime>(this)};
  UIPaletteLoader _paletteLoader;
  Engine::RoutineHandle _intro;
  DESCRIBED(ZaphEventDescriptionCardViewModel)
};

}  // namespace Quib
