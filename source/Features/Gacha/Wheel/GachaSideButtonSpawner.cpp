#include "source/Features/Gacha/Wheel/GachaSideButtonSpawner.h"

#include <algorithm>

#include "engine/render/Texture.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/Gacha/GachaImpl.h"
#include "source/Features/Gacha/GachaMessages.h"
#include "source/Features/Gacha/GachaSetupLoader.h"
#include "source/Features/Gacha/Wheel/GachaSideButtonData.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

GachaSideButtonSpawner::Buttons GachaSideButtonSpawner::RefreshButtonsAssets() const {
  const auto wheels = The<GachaFacade>();
  Buttons buttons;
  for (const auto& look : wheels->GetGachaSetupsProvider().GetGachaImpls()) {
    const auto gacha = wheels->GetGachaByTag(look->Name);
    if (!gacha) continue;
    const auto button = std::make_shared<GachaSideButtonData>();
    button->GachaTag = look->Name;
    button->Gacha = gacha;
    button->SelectGachaCallback = Engine::Bind(this, [this](const std::string& tag) { OnButtonClick.Raise(tag); });
    button->IsRegional = look->IsRegional;
    button->IsToggleEnabled = wheels->CurrentGachaTag() == look->Name;
    button->Weight = look->Weight;
    _assets->LoadSideButtonImage(look, [button](const auto&, const GachaAssetsProvider::Picture& picture) {
      button->SideButtonImage = picture;
      Morvent::MessageRouter::RaiseMessage(GachaSideButtonLoadedMessage{button});
    });
    buttons.push_back(button);
  }
  std::ranges::stable_sort(buttons, {}, &GachaSideButtonData::Weight);
  return buttons;
}

}  // namespace Quib
