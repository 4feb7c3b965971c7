#pragma once

#include "source/Common/Util/TimedExecution.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"
#include "source/Features/Arena/Log/ArenaBattleLogItemContext.h"

namespace Quib::Arena {

// A battle in the log: the opponent, the points, and its age.
class BattleLogItemViewModel : public ViewModelOf<ArenaBattleLogItemContext> {
 public:
  PropertyBinding<std::string> Name, Title, Score, Timestamp;
  PropertyBinding<bool> HasTitle, HasAlliance;
  PropertyBinding<int32_t> Level;
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> AllianceFlag;

  void OnShow() override;
  void OnHide() override;
  void OnCompetitorClicked();

 private:
  void UpdateCompetitorData();
  void UpdateMessageTime();

  std::shared_ptr<TimedExecution> _clock;  // runs until the battle's age has to be updated
  DESCRIBED(BattleLogItemViewModel)
};

}  // namespace Quib::Arena
