// The page of a prize wheel: what is on it now, and which wheel comes next.

#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Ads/PayingVideo.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/InfoPopups/InfoPage.h"
#include "source/Game/Catalogue/Models/GIGacha.h"
#include "source/Game/Catalogue/Models/GIRecipes.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

class GachaInfoPopupStrategy : public InfoPopupStrategy {
 public:
  explicit GachaInfoPopupStrategy(std::shared_ptr<GIGacha> gacha) : _gacha(std::move(gacha)) {}

  InfoPage CreatePage() override {
    const auto wheels = The<GachaFacade>();
    const auto next = wheels->CurrentGachaHasRotation() ? wheels->GetNextGacha("") : nullptr;
    const bool showsNext = _showsNext && next;
    const auto secondsLeft = int32_t(The<GlobalTimeFacade>()->GetDifferenceInSeconds(wheels->NextRotationTime()));

    InfoPage page{.Title = TitleOf(*_gacha), .Text = InfoPage::TextAbout(*_gacha)};
    page.IsOver = wheels->CurrentGacha() != _gacha;
    page.ImagePath = wheels->GetIconPathFromTag(wheels->CurrentGachaTag());
    for (const MultiSpinButton& button : wheels->GetButtons(*_gacha)) page.Buttons.push_back(ButtonFor(button));
    page.CanGoRight = next && !showsNext;
    page.CanGoLeft = showsNext;
    page.StepText = Localized(showsNext ? "info_button_gacha_back_set" : "gacha_info_on_the_wheel");
    if (next && secondsLeft > 0) {
      page.TimeLabel = Localized(showsNext ? "generic_info_button_gacha_wheel_in" : "gacha_info_next_rewards");
      page.SecondsLeft = secondsLeft;
    }
    page.Rewards = EInfoRewards::Wheel;
    page.RewardId = (showsNext ? next : _gacha)->HashReference();
    return page;
  }
  void Step(int32_t right, int32_t) override { _showsNext = right > 0; }
  void OnClose() override { Track(_gacha->Name(), "wheel", false); }

 private:
  static std::string TitleOf(const GIGacha& gacha) {
    const std::string key = gacha.GetLocalizationKey("TITLE");
    return The<LocalizationService>()->GetLocalize(key.empty() ? The<GachaFacade>()->CurrentGachaTag() + "_name" : key);
  }

  InfoButton ButtonFor(const MultiSpinButton& spin) const {
    return spin.IsAdButton ? PaidWithVideo(spin) : PaidWithItems(spin);
  }

  InfoButton PaidWithVideo(const MultiSpinButton& spin) const {
    const bool hasUnclaimedVideo = AdvertisementManager::HasPendingAdDelivery(EAdPlacement::Gacha);
    const auto press = [spin, gacha = _gacha](int32_t) {
      const auto extras = AdvertisementManager::GachaExtras(gacha->Id(), spin.ButtonId, spin.RecipeId);
      PayingVideo::Watch(EAdPlacement::Gacha, extras, [=] { The<GachaFacade>()->OpenAdsGacha(extras, spin); });
    };
    return {.Text = Localized(hasUnclaimedVideo ? "video_ads_free_spin_message_loc_key" : "info_popup_video"),
            .Press = press};
  }

  InfoButton PaidWithItems(const MultiSpinButton& spin) const {
    const auto recipe = The<GachaFacade>()->GetRecipeForMultispinButton(spin);
    const auto press = [spin, recipe, gacha = _gacha](int32_t) {
      const auto wheels = The<GachaFacade>();
      if (recipe && wheels->CheckIfHasCostResource(*recipe)) Track(gacha->Name(), "wheel", wheels->OpenGacha(spin));
    };
    InfoButton button{.Kind = EInfoButton::Pay,
                      .Text = Localized("info_popup_spin", spin.AmountOfSpins),
                      .IsActive = recipe != nullptr,
                      .Press = press};
    if (!recipe || recipe->Ingredients().empty()) return button;
    const auto& price = recipe->Ingredients()[0];
    button.CostItem = The<GachaFacade>()->GetCostResourceForRecipe(*recipe);
    button.Cost = price.Amount;
    button.IsActive = button.CostItem != nullptr;  // the player can't own an item that the catalogue lacks
    button.CanPay = The<InventoryFacade>()->GetItemQuantity(price.ItemId) >= price.Amount;
    return button;
  }

  std::shared_ptr<GIGacha> _gacha;
  bool _showsNext = false;
};
static const InfoPopupStrategy::Kind<GIGacha, GachaInfoPopupStrategy> _wheels;

}  // namespace Quib
