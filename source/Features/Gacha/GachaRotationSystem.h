#pragma once

#include "source/Game/Services/ServerAlarm.h"

namespace Quib {

class GachaSetupLoader;
class GlobalTimeFacade;
class PlayerItem;
class PrioritizedModelReference;

// Several wheels may take turns under the chosen tag: when its time has come, the next one stands there, and the server
// is asked when that will change again.
class GachaRotationSystem : public Engine::Object {
 public:
  GachaRotationSystem(Engine::Ref<GachaSetupLoader> setups, Engine::Ref<GlobalTimeFacade> globalTimeFacade);

  Engine::Event<> OnGachaRotated;  // the server has answered, or failed to
  void SetGachaConfigurationItem(std::shared_ptr<PrioritizedModelReference> reference);  // of the tag; none: nobody
  bool CurrentGachaHasRotation() const;
  int64_t NextRotationTime() const;        // the server's, in milliseconds; 0: never
  int64_t TimeLeftToNextRotation() const;  // milliseconds; 0: it has come, or never comes
  bool WaitingServerResponse() const { return _isWaiting; }
  void RotateGacha();  // if the time has come
  void StartGachaRotationTimer();
  void StopGachaRotationTimer();

 private:
  using Items = std::vector<std::shared_ptr<PlayerItem>>;
  bool IsDue() const { return CurrentGachaHasRotation() && TimeLeftToNextRotation() == 0; }
  void WaitForRotation();
  void HandleTime();
  void RequestNextTime();
  void TakeNextTime(const Items& refreshed);

  std::shared_ptr<PrioritizedModelReference> _reference;
  std::shared_ptr<PrioritizedModelReference> _rotated;  // the next time of this one isn't known yet
  bool _isWaiting = false, _isTimerOn = false;
  ServerAlarm _next{Engine::Bind<&GachaRotationSystem::HandleTime>(this)};
  Engine::Ref<GachaSetupLoader> _setups;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
};

}  // namespace Quib
