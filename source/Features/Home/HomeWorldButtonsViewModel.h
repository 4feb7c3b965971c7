#pragma once

#include <vector>

namespace Quib {

namespace Client {
struct TRequestItemDrop;
}

// The buttons over the city, and the quest that is shown beside them.
class HomeWorldButtonsViewModel {
 public:
  struct GadgetRewardsMessage {  // the claimed quest has brought a gadget
    std::vector<Client::TRequestItemDrop> items;
  };
};

}  // namespace Quib
