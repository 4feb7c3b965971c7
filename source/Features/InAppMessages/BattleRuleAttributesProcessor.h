#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Any.h"
#include "engine/core/Object.h"

namespace Quib {

struct IStageInfo;

// Provides attributes for the publisher's rules about the battles that the player has recently fought on this device.
class BattleRuleAttributesProcessor : public Engine::Object {
 public:
  struct BattleEntry {
    std::string Id, Type;  // Id: of the stage; Type: the kind of battle, such as "arena"
    bool Won = false;
    int64_t Timestamp = 0;  // when the battle ended, server time in milliseconds
    RECORD(BattleEntry)
  };
  struct BattlesRecord {  // what is stored: the battles of one player, whose account `Owner` names
    std::string Owner;
    std::vector<BattleEntry> Entries;  // the latest last
    RECORD(BattlesRecord)
  };

  void Initialize();  // called as soon as the facades exist
  // For {"battle", "arena", "wins", "86400"}, returns how often the player has won there in the last day.
  Engine::Any Process(const std::vector<std::string>& parameters) const;
  static void DeleteBattleData();

 private:
  void OnEndMatchRequestResponseReceived();
  void OnAutoWinSucceededCallback(const std::shared_ptr<IStageInfo>& stage, int16_t autoWinCount);
  void RegisterEndStage(const IStageInfo& stage, bool won, int32_t times = 1);
  int32_t CountTotalBattles(const std::vector<std::string>& parameters, bool won) const;

  BattlesRecord _battles;
};

}  // namespace Quib
