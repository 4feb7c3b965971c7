#include "source/Features/Tutorial/TutorialStepConfig.h"

namespace Quib {

DESCRIBE(BalloonDescriptor, void, Anchor, Pivot, Marker, LocalizationKey, X, Y, Width, Height, Tail, Offset, Angle);
DESCRIBE(TutorialStepMarkerConfig, void, Marker, Behaviours);
DESCRIBE(TutorialStepConfig, void, UIState, ForcedUIState, AdditionalAction, StepBehaviour, Seconds, MessageType,
         ArrowReferenceMarker, LocalizationKey, ArrowBehaviour, ArrowOffset, Balloon, BalloonAttrs, CharacterBehaviour,
         OverlayType, ActiveAfterStepCompletion, GachaOverride, ShopRegionOverride, Markers, UIContext);

}  // namespace Quib
