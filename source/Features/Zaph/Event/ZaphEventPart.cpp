#include "source/Features/Zaph/Event/ZaphEventPart.h"

#include "source/Common/ViewModels/ShowPart.h"

namespace Quib {

DESCRIBE(ZaphEventPart, InitializableViewModel);

void ZaphEventPart::ResetData(const Engine::Any& data) {
  const auto event = data.TryShare<ZaphEventInfo>();
  if (event && event != _data) ShowPart(*this, data);
}

}  // namespace Quib
