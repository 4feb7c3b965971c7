#pragma once

#include <deque>

#include "source/Common/Assets/IAssetLoader.h"
#include "source/Features/BattleView/Ambiance/Ambiance.h"

namespace Quib {

class EndMatchSystem;
struct AmbianceContext;
struct SetRetraceAmbianceMessage;

// Changes the mood of its scene, one step after the other. What a battle does to it passes, and it returns to the last
// mood that was meant to stay.
class AmbianceManager : public Engine::Component {
 public:
  static constexpr const char* NORMAL_AMBIANCE = "Normal";

  void SetAmbiance(const std::string& ambiance);  // behind what runs; an unknown one: nothing
  void RegisterAmbiance(const Engine::Ref<AmbianceConfigDataAsset>& configAsset);

  void HandleCreation() override;
  void HandleEnable() override;
  void HandleDisable() override;
  void HandleDestruction() override;

 private:
  enum class Queue : uint8_t { Behind, Anew };
  Engine::Ref<Ambiance> Register(const Engine::Ref<AmbianceConfigDataAsset>& configAsset);
  Engine::Ref<Ambiance> Find(const std::string& name);  // none: unknown
  void ToQueue(Ambiance& ambiance, Queue queue, bool isRetraced);
  void MakeRetraceable(Ambiance& ambiance, bool isRetraced);
  Engine::Routine Play();
  void Start(const AmbianceMoment& step);

  void TakeNormal(const AssetHandleRef& handle);
  void HandleContext(const AmbianceContext& message);
  void HandleRetrace(const SetRetraceAmbianceMessage&);
  void HandleEndOfMatch();

  std::string normalAssetPath;  // of "Normal"
  AssetHandleRef _normalAsset;
  Engine::Ref<EndMatchSystem> _endMatchSystem;
  std::vector<Engine::Owned<Ambiance>> _ambiances;  // of one name the newest counts; steps of the others may still run
  std::deque<AmbianceMoment> _steps;
  Engine::RoutineHandle _playing;
  std::optional<AmbianceMoment> _lastExecutedStep, _lastEnqueuedStep;
  Engine::Ref<Ambiance> _lastRetraceableAmbiance;
  DESCRIBED(AmbianceManager)
};

}  // namespace Quib
