#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/Util/LatestResponse.h"
#include "source/Common/Util/SharedGuard.h"
#include "source/Features/Zaph/Event/ZaphEventPart.h"

namespace Quib {

struct EnergyCacheReadyMessage;

// The stages of an event in a row, scrolled to the one to fight next.
class ZaphEventViewModel : public ZaphEventPart {
 public:
  using Toons = std::map<std::string, std::vector<std::string>>;  // by stage
  PropertyBinding<bool> IsLoading;
  PropertyBinding<RecyclerContext> StageList;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void OnTransition() override { OpenAchievementsIfRequested(); }

  // The index of the next stage to fight; if all are won, of the last one.
  static int32_t StageToFight(const std::vector<ZaphEventInfo::Stage>& stages);

 private:
  void HandleEnergies(const EnergyCacheReadyMessage&);
  void HandleStages(const std::shared_ptr<ZaphEventInfo>& event);
  void HandleFailure(const std::shared_ptr<ZaphEventInfo>& event);
  void ShowStages();
  void OpenAchievementsIfRequested();

  SharedGuard _bar;
  LatestResponse _trends;
  DESCRIBED(ZaphEventViewModel)
};

}  // namespace Quib
