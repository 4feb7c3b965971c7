#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Type.h"
#include "source/Game/Catalogue/Models/AssetMap.h"
#include "source/Game/Catalogue/Models/GIQuantifiedGameItemReference.h"

namespace Quib {

namespace Client {
struct TGiftGrabConfigResponse;
struct TGiftGrabStage;
}  // namespace Client

ENUM(EStageType, NORMAL = 0, JACKPOT = 1, SUPERJACKPOT = 2);

// One round of the hidden gifts: the player picks one of four cards.
struct GiftGrabStage {
  std::string Id, Name;
  int32_t Weight = 0;                       // the stage with the lowest weight is played first
  std::vector<std::string> CardReferences;  // the cards with a gift
  EStageType StageType = EStageType::NORMAL;
  int32_t StageIndex = 0;  // its place in the server's list

  GiftGrabStage() = default;
  GiftGrabStage(const Client::TGiftGrabStage& record, int32_t stageIndex);
  bool IsJackpot() const { return StageType == EStageType::JACKPOT; }
  bool IsSuperJackpot() const { return StageType == EStageType::SUPERJACKPOT; }
  bool IsJackpotOrSuperJackpot() const { return IsJackpot() || IsSuperJackpot(); }
  bool HasBustCard() const { return CardReferences.size() < 4; }
};

// The rules of the game of the hidden gifts.
class GiftGrabConfig {
 public:
  using Stage = std::shared_ptr<const GiftGrabStage>;
  using Item = GIQuantifiedGameItemReference;
  // By number, from 1 on; the last price applies to all higher numbers.
  using CostCurve = std::map<int32_t, std::vector<Item>>;

  std::string Id;
  int32_t MaxPlaysPerPeriod = 0;
  std::map<std::string, Stage> Stages;
  std::vector<Stage> StagesList;  // in the order in which the stages are played
  std::vector<std::string> PossibleRewardIds;
  AssetMap AssetsMap;
  std::map<std::string, std::string> LocalizationKeysMap;  // by the names in GiftGrabConstants
  bool ShowFirstLoginPopup = true;
  Stage BestRewardStage;            // null: there are no stages
  CostCurve CostToPlayAgainCurve;   // by how often the player has played in this period
  CostCurve CostToRecoverFromBust;  // by the number of busts in this run

  explicit GiftGrabConfig(const Client::TGiftGrabConfigResponse& record);
  // The key of the text for that name in LocalizationKeysMap.
  std::string TextOf(const std::string& role, const std::string& otherwise) const;
  Stage GetNextJackpotStage(int32_t currentStageIndex) const;  // the last stage if no jackpot follows
  std::optional<Item> GetItemToPlayAgain(int32_t numberOfTries) const;
  std::optional<Item> GetItemToRecoverFromBust(int32_t bustsTaken) const;
};

}  // namespace Quib
