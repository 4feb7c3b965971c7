#pragma once

#include "source/Features/Home/Houses/HomeScreenAllianceItem.h"
#include "source/Features/Leaderboards/EventLeaderboardInfo.h"
#include "source/Features/Zaph/ZaphEventInfo.h"

namespace Quib {

class StageTotemLoader;
class ZaphEventCharacterLoader;

// The place of an event's boss, or of its totem, with the leading alliances. Events may replace the model.
class HomeScreenZaphEventItem : public HomeScreenAllianceItem {
 public:
  PropertyBinding<bool> IsLoading;
  PropertyBinding<EZaphEventState> EventState;  // of a boss
  PropertyBinding<std::string> FirstPlace, SecondPlace, ThirdPlace;
  PropertyBinding<std::string> Top3Arm;  // "on" if there are three alliances to show, otherwise "off"

  // Null: there is no event.
  void UpdateEventState(const std::shared_ptr<ZaphEventInfo>& zaphEvent, EZaphEventState state);
  void RequestTopThree(const ZaphEventInfo& zaphEvent);

 private:
  void SpawnTotem(const std::string& path, const std::string& image, EZaphEventState state);
  void SpawnEventCharacter(const std::string& characterId);
  void OnLoadingFinished();
  void SetLoading(bool isLoading) { IsLoading = isLoading && _state != EZaphEventState::Activation; }
  void UpdateTopThreeAlliances(const EventLeaderboardInfo::Competitors& competitors);

  // Null on models that don't need them.
  Engine::Ref<StageTotemLoader> _totemLoader;
  Engine::Ref<ZaphEventCharacterLoader> _characterLoader;
  EZaphEventState _state = EZaphEventState::Idle;  // the state to show once the boss is loaded
  DESCRIBED(HomeScreenZaphEventItem)
};

}  // namespace Quib
