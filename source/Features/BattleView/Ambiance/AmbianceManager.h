#pragma once

#include <deque>

#include "source/Common/Assets/IAssetLoader.h"
#include "source/Features/BattleView/Ambiance/Ambiance.h"

namespace Quib {

class EndMatchSystem;
struct AmbianceContext;
struct SetRetraceAmbianceMessage;

// Changes the mood of its scene step by step. A mood that a clip sets is temporary: afterwards the scene returns to the
// last one that a battle effect has set, or to the normal one.
class AmbianceManager : public Engine::Component {
 public:
  static constexpr const char* NORMAL_AMBIANCE = "Normal";

  void SetAmbiance(const std::string& ambiance);  // after the steps that still run; does nothing for an unknown mood
  void RegisterAmbiance(const Engine::Ref<AmbianceConfigDataAsset>& configAsset);

  void HandleCreation() override;
  void HandleEnable() override;
  void HandleDisable() override;
  void HandleDestruction() override;

 private:
  enum class Queue : uint8_t { Append, Replace };
  Engine::Ref<Ambiance> Register(const Engine::Ref<AmbianceConfigDataAsset>& configAsset);
  Engine::Ref<Ambiance> Find(const std::string& name);  // null if unknown
  void ToQueue(Ambiance& ambiance, Queue queue, bool isRetraced);
  void MakeRetraceable(Ambiance& ambiance, bool isRetraced);
  Engine::Routine Play();
  void Start(const AmbianceMoment& step);

  void ApplyNormal(const AssetHandleRef& handle);
  void HandleContext(const AmbianceContext& message);
  void HandleRetrace(const SetRetraceAmbianceMessage&);
  void HandleEndOfMatch();

  std::string normalAssetPath;  // of "Normal"
  AssetHandleRef _normalAsset;
  Engine::Ref<EndMatchSystem> _endMatchSystem;
  // Of several moods with one name, the newest is used. The older ones stay, because their steps may still run.
  std::vector<Engine::Owned<Ambiance>> _ambiances;
  std::deque<AmbianceMoment> _steps;
  Engine::RoutineHandle _playing;
  std::optional<AmbianceMoment> _lastExecutedStep, _lastEnqueuedStep;
  Engine::Ref<Ambiance> _lastRetraceableAmbiance;
  DESCRIBED(AmbianceManager)
};

}  // namespace Quib
