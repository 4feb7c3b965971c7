#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Gacha/GachaMessages.h"
#include "source/Features/Rewards/GadgetLook.h"

namespace Quib {

class GIModel;

// The card of a prize in the summary. It appears in its turn, and a tap explains the prize.
class GachaDropViewModel : public ViewModel {
 public:
  PropertyBinding<bool> Visible, IsJackpot, IsCharacter;
  PropertyBinding<std::string> Amount;                 // "+3"
  PropertyBinding<std::shared_ptr<GIModel>> GameItem;  // none for a gadget, which has pictures of its own
  PropertyBinding<std::string> AmountText;             // "You own 12"; "": hidden
  PropertyBinding<std::string> GadgetLevel, GadgetSetIconPath;
  PropertyBinding<Engine::Ref<Engine::Sprite>> RarityFrame, PrimaryStatIcon;
  PropertyBinding<bool> IsLoading;  // the server is still creating the gadget

  void SetData(const Engine::Any& data) override;  // a GachaDropRewardInfo
  void OnShow() override;
  void OnHide() override;
  void OnRewardClicked();

 private:
  void PopIn();
  void HandleLook();

  GachaDropRewardInfo _info;
  GadgetLook _look;
  DESCRIBED(GachaDropViewModel)
};

}  // namespace Quib
