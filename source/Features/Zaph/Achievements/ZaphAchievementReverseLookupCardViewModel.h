#pragma once

#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Zaph/ZaphAchievementCardContext.h"

namespace Quib {

// An achievement that brings the item that the player looks for. Its button leads to the event.
class ZaphAchievementReverseLookupCardViewModel : public ViewModelOf<ZaphAchievementCardContext> {
 public:
  PropertyBinding<std::string> Title;  // a key
  PropertyBinding<std::string> Description;
  PropertyBinding<RawImageBindingSetup> Icon;

  void OnShow() override;
  void OnHide() override;
  void OnClickGo();

 private:
  std::string _iconPath;  // the path of the shown picture; "": none
  DESCRIBED(ZaphAchievementReverseLookupCardViewModel)
};

}  // namespace Quib
