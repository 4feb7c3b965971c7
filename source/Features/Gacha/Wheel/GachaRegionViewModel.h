#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Engine {
struct Sprite;
}

namespace Quib {

struct GachaSideButtonData;
struct GachaSideButtonLoadedMessage;
struct InventoryItemsMessage;

// The button that selects a wheel.
class GachaRegionViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::string> RegionName;    // the wheel's name, or how its region is unlocked
  PropertyBinding<std::string> GameItemName;  // the wheel's name in the catalogue
  PropertyBinding<bool> IsRegional, Blocked, EnableToggle;
  PropertyBinding<Engine::Ref<Engine::Sprite>> RegionIcon;
  PropertyBinding<std::vector<std::string>> AvailableSpins;  // "!" if the player can pay a spin

  void Initialize() override;
  void SetData(const Engine::Any& data) override;  // a GachaSideButtonData
  void OnShow() override;
  void OnHide() override;
  void SelectGacha();
  std::string GetGachaTag() const;

 private:
  void Update();
  void HandleItems(const InventoryItemsMessage& message);
  void HandlePicture(const GachaSideButtonLoadedMessage& message);
  void HandleChosen(const std::string& tag);
  void HandleStates(const std::string&, const std::string&, int32_t, const Engine::Any&) { Update(); }

  std::shared_ptr<GachaSideButtonData> _data;
  DESCRIBED(GachaRegionViewModel)
};

}  // namespace Quib
