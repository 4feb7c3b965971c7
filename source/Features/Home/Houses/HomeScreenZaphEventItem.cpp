#include "source/Features/Home/Houses/HomeScreenZaphEventItem.h"

#include "source/Features/BattleView/Totem/StageTotemLoader.h"
#include "source/Features/Home/Houses/ZaphEventCharacterLoader.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using State = EZaphEventState;

DESCRIBE(HomeScreenZaphEventItem, HomeScreenAllianceItem, IsLoading, EventState, FirstPlace, SecondPlace, ThirdPlace,
         Top3Arm, _totemLoader, _characterLoader);

void HomeScreenZaphEventItem::UpdateEventState(const std::shared_ptr<ZaphEventInfo>& zaphEvent, State state) {
  if (!IsUnlocked()) return;
  if (zaphEvent) {
    RequestTopThree(*zaphEvent);
  } else {
    Top3Arm = "off";
  }
  if (!zaphEvent || !zaphEvent->Totem->IsBossBattle()) {
    EventState = _state = State::Idle;
    return zaphEvent ? SpawnTotem(zaphEvent->Totem->TotemAssetPath, zaphEvent->Totem->ImagePath, state)
                     : SpawnTotem("", "", state);
  }
  _state = state;
  if (state != State::Active) EventState = state;  // the boss appears only once it is loaded
  SpawnEventCharacter(state == State::Activation || state == State::Active ? zaphEvent->Totem->TotemBossId : "");
}

// ---- The boss or the totem

void HomeScreenZaphEventItem::SpawnTotem(const std::string& path, const std::string& image, State state) {
  if (_characterLoader) _characterLoader->DeleteCharacter();
  if (!_totemLoader) return;
  SetLoading(true);
  _totemLoader->SetTotemData(path, image, state, Engine::Bind<&HomeScreenZaphEventItem::OnLoadingFinished>(this));
}
void HomeScreenZaphEventItem::SpawnEventCharacter(const std::string& characterId) {
  if (_totemLoader) _totemLoader->DeleteTotem();
  if (!_characterLoader) return;
  SetLoading(true);
  _characterLoader->SpawnEventCharacter(characterId, Engine::Bind<&HomeScreenZaphEventItem::OnLoadingFinished>(this));
}
void HomeScreenZaphEventItem::OnLoadingFinished() {
  if (_state == State::Active) EventState = State::Active;
  SetLoading(false);
}

// ---- The leading alliances

void HomeScreenZaphEventItem::RequestTopThree(const ZaphEventInfo& zaphEvent) {
  const auto leaderboards = The<EventLeaderboardFacade>();
  const std::string& id = zaphEvent.RelatedLeaderboardInstanceId;
  if (!leaderboards->GetEventLeaderboardInfo(id)) return;
  auto showTopThree = [this](const auto&, int32_t, const auto& competitors) { UpdateTopThreeAlliances(competitors); };
  leaderboards->GetLeaderboardTierCompetitors(id, 0, /*isGettingPlayerTier=*/false, Engine::Bind(this, showTopThree));
}

// There may be more than three, if the player has opened that tier of the leaderboard before.
void HomeScreenZaphEventItem::UpdateTopThreeAlliances(const EventLeaderboardInfo::Competitors& competitors) {
  const auto nameOf = [&](size_t place) {
    const auto& alliance = competitors[place].AllianceInfo;
    return alliance ? alliance->FormattedName() : "";
  };
  const bool hasThree = competitors.size() >= 3;
  if (hasThree) {
    FirstPlace = nameOf(0);
    SecondPlace = nameOf(1);
    ThirdPlace = nameOf(2);
  }
  Top3Arm = hasThree ? "on" : "off";
}

}  // namespace Quib
