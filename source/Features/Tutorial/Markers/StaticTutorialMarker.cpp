/*
 * Two components give the tutorial a name for their object and withdraw it on destruction. Each
 * remembers whether its registration was accepted, so that a refused marker doesn't try to
 * unregister.
 */
#include "source/Features/Tutorial/Markers/StaticTutorialMarker.h"

#include "source/Features/Tutorial/Stage/TutorialManagerV2.h"

namespace Quib {

DESCRIBE(StaticTutorialMarker, Engine::Component, _label);
DESCRIBE(WorldTutorialMarker, Engine::Component, _label);

void StaticTutorialMarker::HandleSceneStart() {
  const auto tutorial = TutorialManagerV2::Instance();
  if (tutorial && !_label.empty()) _registered = tutorial->RegisterMarker(*this, true);
}
void StaticTutorialMarker::HandleDestruction() {
  const auto tutorial = TutorialManagerV2::Instance();
  if (std::exchange(_registered, false) && tutorial) tutorial->UnregisterMarker(*this);
}

bool WorldTutorialMarker::Register(const std::string& label) {
  if (_isRegistered) return true;
  if (label.empty()) return false;
  // Set before the registration, because RegisterMarker gets only the marker, which tells its name
  // through GetMarker. After a refusal the flag stays false, and Register may be called again.
  _label = label;
  const auto tutorial = TutorialManagerV2::Instance();
  return _isRegistered = tutorial && tutorial->RegisterMarker(*this, true);
}
void WorldTutorialMarker::HandleDestruction() {
  const auto tutorial = TutorialManagerV2::Instance();
  if (std::exchange(_isRegistered, false) && tutorial) tutorial->UnregisterMarker(*this);
}

}  // namespace Quib
