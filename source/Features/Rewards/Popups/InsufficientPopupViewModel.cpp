#include "source/Features/Rewards/Popups/InsufficientPopupViewModel.h"

#include "engine/render/Texture.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Store/StoreLinkFacade.h"
#include "source/Game/Inventory/EStoreElement.h"
#include "source/Game/Screens/InAppMessageInterstitial.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(InsufficientPopupViewModel, InitializableViewModel, Title, Message, YesButtonText, NoButtonText, Icon, IsGems,
         YesButton, NoButton, _gemsIcon, _normalTicketsIcon, _goldenTicketsIcon, _goldIcon);

void InsufficientPopupViewModel::OnShow() {
  InitializableViewModel::OnShow();
  _ignoreClick = false;
  SetPopupInfo();
  if (IsGems) InAppMessageInterstitial::Trigger(InAppMessageInterstitial::InAppMessagePlacement::InsufficientGem);
}

void InsufficientPopupViewModel::SetPopupInfo() {
  struct Resource {
    EStoreElement Element;
    std::string Key;
    Engine::Ref<Engine::Sprite> Icon;
  };
  const Resource resources[] = {{EStoreElement::Gold, "storelink_gold", _goldIcon},
                                {EStoreElement::Gem, "storelink_gems", _gemsIcon},
                                {EStoreElement::NormalTicket, "storelink_normal_tickets", _normalTicketsIcon},
                                {EStoreElement::GoldenTicket, "storelink_golden_tickets", _goldenTicketsIcon}};
  const EStoreElement lacking = The<StoreLinkFacade>()->CurrentSessionType();
  const auto* found = std::ranges::find(resources, lacking, &Resource::Element);
  const Resource& shown = found == std::end(resources) ? resources[0] : *found;
  Title = Localized(shown.Key + "_title");
  Message = Localized(shown.Key + "_message");
  Icon = shown.Icon;
  IsGems = lacking == EStoreElement::Gem;
  YesButtonText = Localized("storelink_yes_button");
  NoButtonText = Localized("storelink_no_button");
}

void InsufficientPopupViewModel::YesButton() {
  if (!std::exchange(_ignoreClick, true)) The<StoreLinkFacade>()->ConfirmSession();
}
void InsufficientPopupViewModel::NoButton() {
  if (!std::exchange(_ignoreClick, true)) The<StoreLinkFacade>()->CancelSession();
}

}  // namespace Quib
