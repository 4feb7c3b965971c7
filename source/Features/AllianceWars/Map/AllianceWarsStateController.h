#pragma once

#include "engine/scene/Component.h"
#include "source/Features/AllianceWars/Models/EAllianceWarsPhase.h"

namespace Quib {

namespace Client {
struct ErrorResponse;
}
class AllianceWarsEventData;
class AllianceWarsFacade;
class WarMapCameraController;
class WarMapLoader;

// What the player has seen of a war, and whether the rewards are claimed.
ENUM(EStateFlags, SkipMatchup = 1, SkipInvasionResult1 = 2, SkipInvasionResult2 = 4, SkipInvasionResult3 = 8,
     EndWarRewardsClaimed = 16);
FLAGS(EStateFlags)

// Controls the war's scene: it shows the map and the screen of the current phase, and leads home. The map and its
// camera are objects below it.
class AllianceWarsStateController : public Engine::Component {
 public:
  using Event = std::shared_ptr<AllianceWarsEventData>;

  static Engine::Ref<AllianceWarsStateController> GetInstance() { return _instance; }  // null: the player is elsewhere
  static Event AllianceWarsData();                                                     // null: the war is over
  static EAllianceWarsPhase GetCurrentPhase();
  static void ShowCurrentPhase();  // the result of an invasion shows once, before the next screen

  static bool IsFlagActive(EStateFlags flag);  // of the current war; stored on the device
  static void SetFlagActive(EStateFlags flag);

  // ---- The map: that of the player's alliance, or the enemy's

  bool IsWarMapPlayerView() const { return _isWarMapPlayerView; }
  Engine::Event<> OnWarZoneViewChanged;
  void SetupPlayerNodes() { Show(""); }
  void SetupOpponentNodes();
  void SetNodesEnabled(bool value);
  void SetActiveIslandElements(bool enable);
  Engine::Ref<WarMapCameraController> CameraController() const { return _cameraController; }

  void HandleCreation() override;
  void HandleSceneStart() override;

 private:
  void Begin(const Event& event);
  void HandleFailure(const Client::ErrorResponse* error);
  void LoadCurrentPhase();
  void BuildMap();
  void Show(const std::string& allianceId);
  void EnlargeShip();

  void HandlePhase(const Event& event, EAllianceWarsPhase phase);
  void HandleRefusal(const Client::ErrorResponse* error);
  void HandleConnectionLost();
  void HandleScreen(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);

  static inline Engine::Ref<AllianceWarsStateController> _instance;
  Engine::Ref<AllianceWarsFacade> _wars;
  Engine::Ref<WarMapLoader> _warMapLoader;                // null: the scene has no map
  Engine::Ref<WarMapCameraController> _cameraController;  // null: the scene's camera can't move
  bool _isWarMapPlayerView = true;
  DESCRIBED(AllianceWarsStateController)
};

}  // namespace Quib
