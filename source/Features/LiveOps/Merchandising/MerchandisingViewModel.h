#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

struct IMerchandising;

// An icon or a banner that advertises an event or an offer. A tap follows its link, or opens the offer.
class MerchandisingViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::string> Icon, IconUrl;       // Icon: a path; IconUrl: an address; "": there is none
  PropertyBinding<std::string> Title, Description;  // keys
  PropertyBinding<std::string> RemainingTime;
  PropertyBinding<bool> HasLimitedTime;

  void SetData(const Engine::Any& data) override;  // an IMerchandising
  void OnShow() override;
  void OnHide() override;
  void OnClicked();
  virtual void Hide();
  bool IsHidden() const { return _isHidden; }

 protected:
  virtual void HandleClick();
  std::shared_ptr<IMerchandising> _merchandising;  // null: there is nothing to show

 private:
  void FindEvent();
  void UpdateView();
  void ShowEnd();
  void HandleEnded();

  std::string _animatorHideTrigger;
  bool _isHidden = false;
  ServerCountdown _clock{RemainingTime, Engine::Bind<&MerchandisingViewModel::HandleEnded>(this)};
  DESCRIBED(MerchandisingViewModel)
};

}  // namespace Quib
