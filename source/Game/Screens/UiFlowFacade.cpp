#include "source/Game/Screens/UiFlowFacade.h"

#include "framework/UI/StateEntry.h"
#include "framework/UI/UIManager.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

using Morvent::UIManager;

void UiFlowFacade::Initialize() {
  const auto listener = Engine::Bind<&UiFlowFacade::OnAfterViewStateChange>(this);
  UIManager::Instance().OnAfterViewStateChange.Remove(listener);
  UIManager::Instance().OnAfterViewStateChange.Add(listener);
  History.clear();
  for (const auto& [state, layer] : UIManager::Instance().PossibleStateMap) History[layer];
  History[0].push_back({UIStateConstants::HOME, 0, 0});
}

void UiFlowFacade::OnAfterViewStateChange(const std::string&, const std::string& newState, int32_t layer,
                                          const Engine::Any&) {
  constexpr size_t historyBufferSize = 5;
  if (layer < 0 || newState == Morvent::StateEntry::EmptyStateName) return;
  auto& entries = History[layer];
  entries.push_back({newState, layer, 0});
  if (entries.size() > historyBufferSize) entries.erase(entries.begin());
  for (size_t i = 0; i < entries.size(); ++i) entries[i].Order = int32_t(entries.size() - 1 - i);
}

}  // namespace Quib
