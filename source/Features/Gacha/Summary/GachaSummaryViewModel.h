#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

struct GachaDrop;
struct OnGachaDropSpinEnd;

// All prizes of several spins. Their cards appear one by one.
class GachaSummaryViewModel : public ViewModel {
 public:
  PropertyBinding<RecyclerContext> GachaDrops;  // a GachaDropRewardInfo each

  void OnShow() override;
  void OnHide() override;
  void OnCloseButton();

 private:
  using Drops = std::vector<std::shared_ptr<GachaDrop>>;
  Engine::Routine PopIn(Drops drops);

  float _delayToPopIn = 0.05f;
  Engine::RoutineHandle _popIn;
  DESCRIBED(GachaSummaryViewModel)
};

// How many prizes are still to come after the one that is shown.
class GachaSpinsLeftViewModel : public ViewModel {
 public:
  PropertyBinding<bool> SingleSpinMessageActive;
  PropertyBinding<int32_t> SpinsLeft;

  void HandleCreation() override;
  void OnShow() override;

 private:
  void HandlePrize(const OnGachaDropSpinEnd& message);
  DESCRIBED(GachaSpinsLeftViewModel)
};

}  // namespace Quib
