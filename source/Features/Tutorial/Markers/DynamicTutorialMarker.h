#pragma once

#include "source/Common/ViewModels/Binding.h"
#include "source/Features/Tutorial/Markers/ITutorialMarker.h"

namespace Quib {

// Marks an object by the value that it shows, for example the card of one campaign in a list: with the format
// "campaign_{0}" its name may be CAMPAIGN_SOUTH.
class DynamicTutorialMarker : public Binding, public ITutorialMarker {
 public:
  std::string GetMarker() const override { return _label; }
  Engine::Ref<Engine::SceneObject> GetSceneObject() const override { return &Owner(); }
  Engine::Vector3 GetPosition() const override { return Owner().Position(); }

  void SetValue(const Engine::Any& value) override;
  void HandleDestruction() override;

 private:
  std::string Label(const std::string& value) const;
  void Unregister();

  std::string _markerFormat;  // "": the name is the value itself
  std::string _label;
  bool _registered = false;
  DESCRIBED(DynamicTutorialMarker)
};

}  // namespace Quib
