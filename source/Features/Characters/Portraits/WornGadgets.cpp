#include "source/Features/Characters/Portraits/WornGadgets.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Util/SpriteHelper.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Gadgets/GadgetsUIHelper.h"
#include "source/Features/Gadgets/Inventory/GadgetsTopBarToggleViewModel.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;
using Toggle = GadgetsTopBarToggleViewModel;

static bool HasFeature() {
  const auto service = The<GadgetService>();
  return service && service->HasGadgetsFeature();
}

WornGadgets::~WornGadgets() {
  Toggle::OnToggleChanged.Remove(_toggleListener);
  AssetHandleHelper::Clear(_icon);
}

void WornGadgets::ShowGadgets(const std::string& characterId, bool hasSlot) {
  if (!HasFeature()) return HideGadgets();
  Show(GadgetsUIHelper::GetGadgetSetAndMinGadgetLevel(characterId), hasSlot);
}
void WornGadgets::ShowGadgets(const GICharacterAttributeData& opponent, bool hasSlot) {
  if (!HasFeature()) return HideGadgets();
  Show(GadgetsUIHelper::GetOpponentGadgetSetAndMinGadgetLevel(opponent), hasSlot);
}

void WornGadgets::Show(const GadgetSetUIData& worn, bool hasSlot) {
  ShowGadgetSetIcon = !worn.HasNoGadgets;
  ShowMinGadgetLevel = worn.MinGadgetLevel > 0;
  ShowGadgetSlot = worn.HasNoGadgets && hasSlot;
  MinGadgetLevelValue = worn.MinGadgetLevel;
  GadgetSetToggleState = Toggle::GetToggleState();
  if (!_toggleListener) {
    _toggleListener = [this](bool isOn) { GadgetSetToggleState = isOn; };
    Toggle::OnToggleChanged.Add(_toggleListener);
    MessageRouter::RaiseMessage(LinkBindingToGadgetsTopBarToggleManagerMessage());
  }
  ShowIcon(worn.HasNoGadgets ? "" : worn.GadgetSetIconPath);
}

void WornGadgets::ShowIcon(const std::string& path) {
  if (std::exchange(_iconPath, path) == path) return;  // the icon shows or is loading
  GadgetSetSprite = nullptr;
  _newestIcon.Forget();
  AssetHandleHelper::Clear(_icon);
  if (path.empty()) return;
  _icon = AssetBundleLoadFacade::AssetLoader().LoadAssetAsync(
      path, _newestIcon.MakeCallback([this](const std::shared_ptr<IAssetHandle>& loaded) {
        Engine::Ref<Engine::Sprite> sprite;
        SpriteHelper::TryLoadSpriteFromAsset(loaded->Asset(), GadgetsUIHelper::GEAR_SPRITE, sprite);
        GadgetSetSprite = sprite;
      }));
}

void WornGadgets::HideGadgets() {
  if (const auto listener = std::exchange(_toggleListener, {})) {
    Toggle::OnToggleChanged.Remove(listener);
    MessageRouter::RaiseMessage(UnlinkBindingToGadgetsTopBarToggleManagerMessage());
  }
  GadgetSetToggleState = ShowGadgetSetIcon = ShowMinGadgetLevel = ShowGadgetSlot = false;
  ShowIcon("");
}

}  // namespace Quib
