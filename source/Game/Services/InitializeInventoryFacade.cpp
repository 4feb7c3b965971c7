#include "source/Game/Services/InitializeInventoryFacade.h"

#include <algorithm>

namespace Quib {

std::multimap<InitializeInventoryFacade::Step::Place, void (*)()>& InitializeInventoryFacade::Steps() {
  static std::multimap<Step::Place, void (*)()> steps;
  return steps;
}

std::vector<bool (*)()>& InitializeInventoryFacade::Conditions() {
  static std::vector<bool (*)()> conditions;
  return conditions;
}

Engine::Routine InitializeInventoryFacade::StartStep() {
  auto next = Steps().begin();
  for (int32_t last : {14, 30, 31, std::numeric_limits<int32_t>::max()}) {  // one frame for all would take too long
    if (next != Steps().begin()) co_await Engine::NextFrame();
    for (auto end = Steps().upper_bound({last, true}); next != end; ++next) next->second();
  }
  co_await Engine::Until([] { return std::ranges::all_of(Conditions(), [](auto holds) { return holds(); }); });
}

}  // namespace Quib
