/*
 * Lists the fields of a moment, its markers and its balloon, and checks whether a moment has a way
 * to end.
 */
#include "source/Features/Tutorial/TutorialStepConfig.h"

#include "framework/Messaging/MessageRouter.h"

namespace Quib {

DESCRIBE(BalloonDescriptor, void, Anchor, Pivot, Marker, LocalizationKey, X, Y, Width, Height, Tail, Offset, Angle);
DESCRIBE(TutorialStepMarkerConfig, void, Marker, Behaviours);
DESCRIBE(TutorialStepConfig, void, UIState, ForcedUIState, AdditionalAction, StepBehaviour, Seconds, MessageType,
         ArrowReferenceMarker, LocalizationKey, ArrowBehaviour, ArrowOffset, Balloon, BalloonAttrs, CharacterBehaviour,
         OverlayType, ActiveAfterStepCompletion, GachaOverride, ShopRegionOverride, Markers, UIContext);

// Whatever a moment waits for, a tap on a marked object may end it, too.
static bool EndsByMarker(const TutorialStepMarkerConfig& marker) {
  using enum ETutorialMarkerBehaviour;
  return std::ranges::any_of(
      marker.Behaviours, [](auto behaviour) { return behaviour == AdvanceTutorial || behaviour == AdvanceStepConfig; });
}

// Only moments that wait for a message can fail the check. With MessageBasedAdvanceStep, a type
// that isn't sent and a marker that only has Highlight, the result is false; adding
// AdvanceStepConfig to that marker makes it true.
bool TutorialStepConfig::CanEnd() const {
  using enum EStepBehaviour;
  const bool waits = StepBehaviour == MessageBasedAdvanceStep || StepBehaviour == MessageBasedAdvanceConfig;
  return !waits || MessageType.empty() || Morvent::MessageRouter::IsSent(MessageType) ||
         std::ranges::any_of(Markers, &EndsByMarker);
}

}  // namespace Quib
