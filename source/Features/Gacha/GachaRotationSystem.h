#pragma once

#include "source/Game/Services/ServerAlarm.h"

namespace Quib {

class GachaSetupLoader;
class GlobalTimeFacade;
class PlayerItem;
class PrioritizedModelReference;

// Several wheels may share a tag and replace each other in turn. When a change is due, the next wheel becomes the
// current one, and the time of the following change is requested from the server.
class GachaRotationSystem : public Engine::Object {
 public:
  GachaRotationSystem(Engine::Ref<GachaSetupLoader> setups, Engine::Ref<GlobalTimeFacade> globalTimeFacade);

  // A wheel has been replaced, and the request for the next change has succeeded or failed.
  Engine::Event<> OnGachaRotated;
  // For the selected tag; none: no wheel is selected.
  void SetGachaConfigurationItem(std::shared_ptr<PrioritizedModelReference> reference);
  bool CurrentGachaHasRotation() const;
  int64_t NextRotationTime() const;        // the server's, in milliseconds; 0: never
  int64_t TimeLeftToNextRotation() const;  // milliseconds; 0: the time has come, or there is no next change
  bool WaitingServerResponse() const { return _isWaiting; }
  void RotateGacha();  // does nothing before the time has come
  void StartGachaRotationTimer();
  void StopGachaRotationTimer();

 private:
  using Items = std::vector<std::shared_ptr<PlayerItem>>;
  bool IsDue() const { return CurrentGachaHasRotation() && TimeLeftToNextRotation() == 0; }
  void WaitForRotation();
  void HandleTime();
  void RequestNextTime();
  void ApplyNextTime(const Items& refreshed);

  std::shared_ptr<PrioritizedModelReference> _reference;
  // Its wheel has been replaced, but the server hasn't sent the time of the next change yet.
  std::shared_ptr<PrioritizedModelReference> _rotated;
  bool _isWaiting = false, _isTimerOn = false;
  ServerAlarm _next{Engine::Bind<&GachaRotationSystem::HandleTime>(this)};
  Engine::Ref<GachaSetupLoader> _setups;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
};

}  // namespace Quib
