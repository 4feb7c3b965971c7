#pragma once

#include "source/Game/Catalogue/Models/GameItemEnumerations.h"
#include "source/Game/Inventory/Items/PlayerItem.h"

namespace Quib {

namespace Client {
struct TPlayerLiveOpsEvent;
}

// The player's state in an event of the catalogue. Times are server times in milliseconds; -1: there is none.
class PlayerItemLiveOpsEvent : public PlayerItemOf<PlayerItemLiveOpsEvent> {
 public:
  int64_t StartedDate = -1;  // for this player
  int64_t StartDate = -1, EndDate = -1, ClaimDate = -1;
  int64_t PreviewDelta = -1;  // from the start date to the preview

  // For an event item that the game creates itself.
  PlayerItemLiveOpsEvent(const std::string& eventId, ELiveOpsEventState state);
  explicit PlayerItemLiveOpsEvent(const Client::TPlayerLiveOpsEvent& record);

  bool HasStartDate() const { return StartDate != -1; }
  bool HasEndDate() const { return EndDate != -1; }
  bool HasPreviewDate() const { return PreviewDate() != -1; }
  int64_t PreviewDate() const { return StartDate == -1 || PreviewDelta == -1 ? -1 : StartDate + PreviewDelta; }

  ELiveOpsEventState GetOriginalState() const { return _originalState; }  // as sent by the server
  virtual ELiveOpsEventState GetCurrentState() const { return _originalState; }
  virtual int64_t GetDateToChangeState() const;
  bool IsCountingDownToChangeState() const { return GetDateToChangeState() >= 0; }
  int32_t CompareTo(const PlayerItemLiveOpsEvent& other) const;  // below 0: this one is shown before the other

 protected:
  template <class Record>
  void ReadDates(const Record& record) {
    PlayerItemId = record.Id;
    StartedDate = record.StartedDate;
    StartDate = record.StartDate;
    EndDate = record.EndDate;
    ClaimDate = record.ClaimDate;
    PreviewDelta = record.PreviewDelta;
  }

 private:
  ELiveOpsEventState _originalState = ELiveOpsEventState::Unknown;
};

// New gacha wheels.
struct PlayerItemGachaEvent : PlayerItemOf<PlayerItemGachaEvent, PlayerItemLiveOpsEvent> {
  using PlayerItemOf::PlayerItemOf;
};

}  // namespace Quib
