#pragma once

#include "source/Features/Home/Houses/HomeScreenAllianceItem.h"
#include "source/Features/Leaderboards/EventLeaderboardInfo.h"
#include "source/Features/Zaph/ZaphEventInfo.h"

namespace Quib {

class StageTotemLoader;
class ZaphEventCharacterLoader;

// The place of an event's boss, or of the thing that stands for him, with the alliances that lead against him. Events
// bring models of their own.
class HomeScreenZaphEventItem : public HomeScreenAllianceItem {
 public:
  PropertyBinding<bool> IsLoading;
  PropertyBinding<EZaphEventState> EventState;  // of a boss
  PropertyBinding<std::string> FirstPlace, SecondPlace, ThirdPlace;
  PropertyBinding<std::string> Top3Arm;  // "on": there are three to show; else "off"

  void UpdateEventState(const std::shared_ptr<ZaphEventInfo>& zaphEvent, EZaphEventState state);  // null: no event

 private:
  void SpawnTotem(const std::string& path, const std::string& image, EZaphEventState state);
  void SpawnEventCharacter(const std::string& characterId);
  void OnLoadingFinished();
  void SetLoading(bool isLoading) { IsLoading = isLoading && _state != EZaphEventState::Activation; }
  void AskForTopThree(const ZaphEventInfo& zaphEvent);
  void UpdateTopThreeAlliances(const EventLeaderboardInfo::Competitors& competitors);

  Engine::Ref<StageTotemLoader> _totemLoader;  // this and the next: none on models that need none
  Engine::Ref<ZaphEventCharacterLoader> _characterLoader;
  EZaphEventState _state = EZaphEventState::Idle;  // of the boss that is asked for
  DESCRIBED(HomeScreenZaphEventItem)
};

}  // namespace Quib
