#pragma once

#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Common/Util/LatestResponse.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Gacha/GachaInfoItem.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class GICharacter;
class GIModel;

// The possible prizes of the selected wheel, and of the one that replaces it next.
class GachaInfoViewModel : public ViewModel {
 public:
  PropertyBinding<std::vector<GachaInfoItem>> CurrentDrops, NextDrops;
  PropertyBinding<bool> HasNextDrops;
  PropertyBinding<std::string> TitleMessageKey;  // the text itself, not a key
  PropertyBinding<std::string> OnTheWheelString, NextRewardString, AvailableInString;

  void OnShow() override;
  void OnHide() override;
  void Close();

 private:
  void HandleChosen(const std::string&) { ShowDrops(); }
  void ShowDrops();
  void ShowTimeLeft();
  void EndCountdown() { AvailableInString = ""; }

  LatestResponse _current, _next;
  ServerCountdown _untilNext{AvailableInString, Engine::Bind<&GachaInfoViewModel::EndCountdown>(this),
                             "gacha_info_available_in"};
  DESCRIBED(GachaInfoViewModel)
};

// A GachaInfoItem.
class GachaInfoItemViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> Name, Amount;  // "2 - 5"
  PropertyBinding<int32_t> EvoLevel;
  PropertyBinding<bool> IsCharacter, IsSpecialDrop;
  PropertyBinding<std::shared_ptr<GICharacter>> CharacterGameItem;  // none: the prize is no character
  PropertyBinding<std::shared_ptr<GIModel>> GameItem;
  PropertyBinding<Indexed2DValue> TazoIndex;

  void SetData(const Engine::Any& data) override;
  DESCRIBED(GachaInfoItemViewModel)
};

}  // namespace Quib
