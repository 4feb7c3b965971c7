#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/Type.h"

namespace Quib {

class GIItemDropEntity;
class PlayerItemDropAsync;
struct GachaDrop;
struct GachaSideButtonData;

struct GachaResultsMessage {  // the prizes of all spins of one request
  bool Success = true;
  std::vector<std::shared_ptr<GachaDrop>> GachaDrops;

  static GachaResultsMessage CreateFailureMessage() { return {.Success = false}; }
  bool IsMultiSpin() const { return GachaDrops.size() > 1; }
};
struct GachaDropRewardInfo {  // a row of the summary, not a message
  std::shared_ptr<Quib::GachaDrop> GachaDrop;
  std::shared_ptr<Quib::PlayerItemDropAsync> PlayerItemDropAsync;
};
struct GachaAnimationEndMessage {};  // a prize has been shown
struct GachaResetMessage {};         // the wheel stops where it is
struct OnGachaDropSpinEnd {
  std::shared_ptr<Quib::GachaDrop> GachaDrop;
};
struct GachaDropFeedbackFinished {};  // all drops of a spin have been shown
struct GachaDropFeedbackFailed {};    // the spin brought nothing
struct SkipRewardAnimationMessage {
  bool SkipAll = false;
  int32_t LastWedgeIndex = 0;  // where the wheel goes when all is skipped
};
struct UIDropMessage {
  std::vector<std::shared_ptr<GIItemDropEntity>> Drops;
};
struct UpdateSpinButtonDataMessage {};  // a spin may have another price
struct GachaSideButtonLoadedMessage {   // the picture of a wheel's button is loaded
  std::shared_ptr<GachaSideButtonData> LoadedSideButtonData;
};
struct CharacterPiecePrizeMessage {  // a step in the reveal of a new character
  NESTED_ENUM(EState, Idle = 0, UpdateProgressBar = 1, TriggerAnims = 2, Dead = 3)
  NESTED_ENUM(EStatus, Enter = 0, Update = 1, Leave = 2)
  struct ContextData {
    int32_t TargetQuality = 0, TargetPromotionOwned = 0;            // the values after the reveal
    int32_t TicketsMax = 0, TicketsTarget = 0, TicketsCurrent = 0;  // pieces: needed, at the end of the bar, shown now
  };
  ContextData Data;
  EState State = EState::Idle;
  EStatus Status = EStatus::Enter;
  float Progress = 0;  // of the bar, 0 to 1
  bool FinishedUnlock = false;
};
struct GachaLockedMessage {  // the wheel can't be spun or changed, or can be again
  bool Locked = false;
};
struct GachaSpinMessage {
  bool Spinned = true;
};

}  // namespace Quib
