#pragma once

#include <string>

namespace Quib {

struct ShowGadgetInfoPopupMessage {};  // a popup tells about a gadget: tooltips make room
struct PeriodicRewardMessage {         // what comes once a while has come
  std::string ItemId;
  bool LimitReached = false;  // he has as many as he may
};

}  // namespace Quib
