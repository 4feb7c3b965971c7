#include "source/Features/Tutorial/Markers/DynamicTutorialMarker.h"

#include "engine/core/Text.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Tutorial/Stage/TutorialManagerV2.h"
#include "source/Features/Tutorial/TutorialFacade.h"

namespace Quib {

DESCRIBE(DynamicTutorialMarker, Binding, _markerFormat);

std::string DynamicTutorialMarker::Label(const std::string& value) const {
  return Engine::ToUpper(_markerFormat.empty() ? value : StringUtils::TryFormat(_markerFormat, value));
}

void DynamicTutorialMarker::SetValue(const Engine::Any& value) {
  if (value.IsNone() || TutorialFacade::AllTutorialsDisabled()) return;
  const std::string label = Label(value.ToText());
  if (label != _label) Unregister();
  if (label == Label("")) return _label.clear();
  _label = label;
  const auto tutorial = TutorialManagerV2::Instance();
  _registered = tutorial && tutorial->RegisterMarker(*this, true);
}

void DynamicTutorialMarker::Unregister() {
  const auto tutorial = TutorialManagerV2::Instance();
  if (std::exchange(_registered, false) && tutorial) tutorial->UnregisterMarker(*this);
  _label.clear();
}

void DynamicTutorialMarker::HandleDestruction() {
  Unregister();
  Binding::HandleDestruction();
}

}  // namespace Quib
