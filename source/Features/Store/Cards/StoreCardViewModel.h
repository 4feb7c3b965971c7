#pragma once

#include "source/Common/Util/LatestResponse.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Store/Cards/OfferWallButton.h"
#include "source/Features/Store/StoreProductViewData.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class GICharacter;
class GIModel;
class RewardInfoItem;

// The card of one product, wherever it is offered, and the purchase behind its button.
class StoreCardViewModel : public ViewModelOf<StoreProductViewData> {
 public:
  PropertyBinding<std::string> Title, GameItemName;
  PropertyBinding<bool> UseLegacyLayout;  // one large picture, and no list of rewards
  PropertyBinding<std::string> Background;
  PropertyBinding<bool> HasRoomForRewards;  // below a smaller picture, also while the rewards aren't known
  PropertyBinding<float> PictureBottom;     // as a share of the card's height

  // ---- Picture: a character in 3D, or else the product's picture
  PropertyBinding<bool> ShowCharacterModel, ShowMainIcon, ShowLoadingWheel;
  PropertyBinding<std::shared_ptr<StoreProductViewData>> MainIconSetup;  // for a ProductPictureBinding
  PropertyBinding<std::string> MainIconUrl;                              // outside of the content

  // ---- What the player gets: the rewards, the description or one item
  PropertyBinding<bool> ShowRewards, ShowMore, IsRewardLoaded;
  PropertyBinding<std::vector<std::shared_ptr<RewardInfoItem>>> TopRewards, BottomRewards;
  PropertyBinding<bool> DescriptionActive;
  PropertyBinding<std::string> Description;
  PropertyBinding<bool> RewardActive, RewardIsMaterial;
  PropertyBinding<std::shared_ptr<GIModel>> RewardIcon;
  PropertyBinding<std::string> RewardAmount;
  PropertyBinding<int32_t> PromotionLevel;  // 0: the product isn't a promotion
  PropertyBinding<bool> IsMaxPromotion;
  PropertyBinding<std::shared_ptr<GICharacter>> Character;  // the character who is promoted

  // ---- The price
  PropertyBinding<bool> CostActive, ShowCostAmount, IsTransaction, IsVideoRewardOffer, HasCostIcon, CostIsMaterial;
  PropertyBinding<std::shared_ptr<GIModel>> CostIcon;
  PropertyBinding<std::string> CostAmount, OriginalPrice;
  PropertyBinding<Engine::Color> CostAmountColor;
  PropertyBinding<bool> HasOriginalPrice, ShowSpecialButton, BuyButtonInteractive;

  // ---- How many the player has, and may still buy
  PropertyBinding<std::string> OwnedAmount;
  PropertyBinding<bool> HasOwnedAmountText, ShowIgnoreLimitLabel;
  PropertyBinding<bool> SoldOut, HasReachedPurchaseLimit, IsLimitedPurchase;
  PropertyBinding<int32_t> RemainingPurchases;

  // ---- Time limit, badge, ribbon and highlight
  PropertyBinding<bool> IsTimedPurchase, ShowBadge, ShowRibbon, IsHighlighted, AnimateHighlight, ShowInfoButton;
  PropertyBinding<std::string> RemainingTime, BadgeAssetPath, BadgeText, RibbonText;
  PropertyBinding<std::vector<std::string>> NotificationBadge;

  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;
  void OnPurchaseClicked();
  void OnInfoClicked();

 private:
  void HandleUpdate(const StoreProductViewData&) { Draw(); }
  void Draw();
  void DrawPicture();
  void ShowFigure();
  void HideFigure();
  void DrawPrice();
  void DrawLimits();
  void DrawOffer();
  void HandleEnded();
  void DrawReward();
  bool DrawRewardTable();
  void HandleMainRewards();
  void RequestRewards();
  std::string OwnedText() const;
  bool IsOnlyUpdated() const;
  void Track();

  Engine::Color _canPurchaseTextColor{1, 1, 1, 1}, _cannotPurchaseTextColor{1, 0, 0, 1};
  Engine::Ref<Engine::SceneObject> _figure;       // shows the character in 3D; may be missing
  bool _hasFigure = false;                        // the character has been requested, or is shown
  std::shared_ptr<StoreProductViewData> _hidden;  // what the card showed when it was last hidden
  int32_t _hiddenIn = -1;                         // in which frame
  LatestResponse _rewards, _latestFigure;
  ServerCountdown _clock{RemainingTime, Engine::Bind<&StoreCardViewModel::HandleEnded>(this)};
  OfferWallButton _offerWall{ShowLoadingWheel};
  DESCRIBED(StoreCardViewModel)
};

}  // namespace Quib
