#include "source/Features/Tower/Screen/EnduranceTowerPart.h"

#include "source/Common/ViewModels/ShowPart.h"
#include "source/Features/Tower/EnduranceTowerEventInfo.h"

namespace Quib {

DESCRIBE(EnduranceTowerPart, InitializableViewModel);

void EnduranceTowerPart::SetData(const Engine::Any& data) {
  if (data.As<EnduranceTowerEventInfo>()) ViewModelOf::SetData(data);
}
void EnduranceTowerPart::ResetData(const Engine::Any& data) {
  const auto event = data.TryShare<EnduranceTowerEventInfo>();
  if (event && event != _data) ShowPart(*this, data);
}

}  // namespace Quib
