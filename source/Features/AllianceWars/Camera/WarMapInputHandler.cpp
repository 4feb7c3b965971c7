#include "source/Features/AllianceWars/Camera/WarMapInputHandler.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Bindings/SpamBlocker.h"
#include "source/Features/AllianceWars/Camera/WarMapCameraController.h"
#include "source/Features/AllianceWars/Camera/WarMapInputDetector.h"
#include "source/Features/AllianceWars/Map/IWarNode.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

DESCRIBE(WarMapInputHandler, Engine::Component, _inputDetector, _cameraController);

using Morvent::UIManager;
using UI = UIStateConstants;

void WarMapInputHandler::HandleSceneStart() {
  _inputDetector->OnTapNode.Add(Engine::Bind<&WarMapInputHandler::HandleNode>(this));
  _inputDetector->OnDragMap.Add(Engine::Bind<&WarMapInputHandler::HandleDrag>(this));
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&WarMapInputHandler::HandleScreen>(this));
}

void WarMapInputHandler::HandleScreen(const std::string&, const std::string&, int32_t, const Engine::Any&) {
  _inputDetector->SetEnabled(
      UIManagerUtils::IsAtOneOfTheseStatesOnly({UI::ALLIANCE_WARS_PREPARATION, UI::ALLIANCE_WARS_INVASION}));
}

void WarMapInputHandler::HandleNode(IWarNode& node) {
  const bool isNear = !_cameraController->IsZooming() && _cameraController->ZoomLevel() != EZoomLevel::Far;
  if (isNear && SpamBlocker::IsSpamFree()) node.OnNodeClick();
}

// The camera moves against the finger, so that the ground follows it.
void WarMapInputHandler::HandleDrag(Engine::Vector3 from, Engine::Vector3 to) { _cameraController->MoveMap(from - to); }

}  // namespace Quib
