#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Type.h"

namespace Quib {

ENUM(ETutorialMarkerBehaviour, None = 0, Highlight = 1, AdvanceTutorial = 2, AdvanceStepConfig = 3, Hide = 4,
     StopNavAgent = 5, ZoomIn = 6, LookAt = 7);
ENUM(EStepBehaviour, None = 0, TapBasedAdvanceStep = 1, TapBasedAdvanceConfig = 2, MessageBasedAdvanceStep = 3,
     TimeBasedAdvanceStep = 4, TimeBasedAdvanceConfig = 5, MessageBasedAdvanceConfig = 6);
ENUM(EStepAdditionalAction, Nothing = 0, EnableManualClaim = 1, EnableDelivery = 2, EnableLevelUp = 3, UpdateGoals = 4);
ENUM(ETutorialOverlayType, NoOverlay = 0, OverlayGrey = 1, OverlayTransparent = 2);
ENUM(ETutorialArrowBehaviour, NoArrow = 0, Bottom = 1, Top = 2, Left = 3, Right = 4, TopLeft = 5, TopRight = 6,
     BottomLeft = 7, BottomRight = 8);
ENUM(ETutorialCharacterBehaviour, NoCharacter = 0, LeftPellam = 1, LeftPellam2 = 2, LeftPellamFar = 3, LeftTibbo = 4,
     LeftTibbo2 = 5, LeftGrumbo = 6, LeftGrumbo2 = 7, RightTibbo = 8, RightPellam = 9, RightGrumbo = 10,
     RightTibboNear = 11, LeftTibboNear = 12);
ENUM(EAnchorPresets, TopLeft = 0, TopCenter = 1, TopRight = 2, MiddleLeft = 3, MiddleCenter = 4, MiddleRight = 5,
     BottomLeft = 6, BottonCenter = 7, BottomRight = 8, BottomStretch = 9, VertStretchLeft = 10, VertStretchRight = 11,
     VertStretchCenter = 12, HorStretchTop = 13, HorStretchMiddle = 14, HorStretchBottom = 15, StretchAll = 16);
ENUM(EPivotPresets, TopLeft = 0, TopCenter = 1, TopRight = 2, MiddleLeft = 3, MiddleCenter = 4, MiddleRight = 5,
     BottomLeft = 6, BottomCenter = 7, BottomRight = 8);

// The speech balloon of a moment.
struct BalloonDescriptor {
  EAnchorPresets Anchor = EAnchorPresets::MiddleCenter;
  EPivotPresets Pivot = EPivotPresets::MiddleCenter;
  std::string Marker, LocalizationKey;
  float X = 0, Y = 0, Width = 500, Height = 300;
  ETutorialArrowBehaviour Tail = ETutorialArrowBehaviour::NoArrow;
  float Offset = 0.5f, Angle = 0.5f;
  RECORD(BalloonDescriptor)
};

// A marked object without which a moment can't begin, and the behaviours that it gets during that moment.
struct TutorialStepMarkerConfig {
  std::string Marker;
  std::vector<ETutorialMarkerBehaviour> Behaviours;
  RECORD(TutorialStepMarkerConfig)
};

// One moment of a tutorial step: on which screen it plays, what it shows, and how it ends.
struct TutorialStepConfig {
  std::string UIState;
  bool ForcedUIState = false;  // the tutorial changes to this state itself
  EStepAdditionalAction AdditionalAction = EStepAdditionalAction::Nothing;
  EStepBehaviour StepBehaviour = EStepBehaviour::None;
  float Seconds = 0;        // for a moment that ends after some time
  std::string MessageType;  // for a moment that ends with a message: the message's class
  std::string ArrowReferenceMarker, LocalizationKey;
  ETutorialArrowBehaviour ArrowBehaviour = ETutorialArrowBehaviour::NoArrow;
  Engine::Vector2 ArrowOffset;
  bool Balloon = false;
  std::shared_ptr<BalloonDescriptor> BalloonAttrs;
  ETutorialCharacterBehaviour CharacterBehaviour = ETutorialCharacterBehaviour::NoCharacter;
  ETutorialOverlayType OverlayType = ETutorialOverlayType::NoOverlay;
  bool ActiveAfterStepCompletion = false;  // the overlay stays after the step has ended
  std::string GachaOverride, ShopRegionOverride;
  std::vector<TutorialStepMarkerConfig> Markers;
  std::string UIContext;
  bool CanEnd() const;  // false: it waits for a message that is never sent
  RECORD(TutorialStepConfig)
};

// Messages: the tutorial shows another moment; the shown moment has ended.
struct TutorialStepActivatedMessage {
  std::shared_ptr<const Quib::TutorialStepConfig> TutorialStepConfig;
};
struct AdvanceTutorialOrStepConfigMessage {};

}  // namespace Quib
