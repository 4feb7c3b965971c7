#pragma once

#include <optional>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Type.h"

namespace Quib {

class GICrate;
class GIModel;
class RewardInfoList;
struct ILocalizableItem;
struct PlayerScore;
struct PromotionStoreProduct;

// What a button of an info popup does, which gives it its colour.
ENUM(EInfoButton, Pay = 0, Take = 1, Fight = 2, GoOn = 3);

// What the request for the reward table refers to: the hash of a crate, the hash of a wheel, or the id of a product.
ENUM(EInfoRewards, None = 0, Crate = 1, Wheel = 2, Product = 3);

struct InfoButton {
  EInfoButton Kind = EInfoButton::Take;
  std::string Text;                   // "": the price alone
  std::shared_ptr<GIModel> CostItem;  // null: it is paid with money, or free
  int32_t Cost = 0;
  std::string MoneyPrice;  // "$4.99"
  bool CanPay = true;      // false: the price is red
  bool IsActive = true;
  Engine::Callback<void(int32_t amount)> Press;    // called as soon as the popup has closed
  bool operator==(const InfoButton& other) const;  // compares what the player sees, so not `Press`
};

// The content of an info popup. Empty fields aren't shown. Texts are in the player's language.
struct InfoPage {
  std::string Title, Text;

  // ---- Picture
  std::shared_ptr<GIModel> ImageItem;  // shown by its icon
  std::string ImagePath, ImageUrl;     // within the content's bundles; on the web
  std::shared_ptr<const PromotionStoreProduct> Promotion;
  std::vector<std::shared_ptr<PlayerScore>> Players;  // the players who have collected for the crate, the best first

  // ---- What the player can do
  std::vector<InfoButton> Buttons;
  int32_t MaxAtOnce = 1;  // more: the player chooses how many, and `Cost` is the price of one
  std::string Limit;      // how many the player may still buy; "": there is no limit

  // ---- Time
  std::string TimeLabel;
  std::optional<int32_t> SecondsLeft;  // none: the page has no countdown
  bool IsOver = false;                 // there is nothing left to show, so the popup closes

  // ---- Arrows to the neighbouring pages
  std::string StepText;  // the name of the shown page: "Golden crate - tier 2"
  bool CanGoUp = false, CanGoDown = false, CanGoLeft = false, CanGoRight = false;
  bool CanGoBack = false;  // to the page with which the popup opened

  // ---- Rewards
  EInfoRewards Rewards = EInfoRewards::None;
  std::string RewardId;                         // the hash, or the product's id
  std::shared_ptr<RewardInfoList> RewardTable;  // set where the table is known, so that it isn't requested
  std::shared_ptr<GICrate> Crate;               // the crate whose battle may have rules of its own

  bool operator==(const InfoPage&) const = default;
  static std::string TextAbout(const ILocalizableItem& item);  // "" if there is none
};

// Creates the pages of an info popup, which gets a new strategy each time that it opens. The popup calls CreatePage
// when it opens, after each step, and once a second, so that it shows all changes.
class InfoPopupStrategy : public Engine::Object {
 public:
  virtual InfoPage CreatePage() = 0;
  virtual void Step(int32_t /*right*/, int32_t /*up*/) {}
  virtual void GoBack() {}   // to the page with which the popup opened
  virtual void OnClose() {}  // the player has closed the popup without pressing a button

  // A strategy adds itself in its .cpp, with the type of the context for which it is made:
  //   static const InfoPopupStrategy::Kind<GIGacha, GachaInfoPopupStrategy> _wheels;
  template <class Context, class Strategy>
  struct Kind {
    Kind() {
      AddKind([](const Engine::Any& context) -> Engine::Owned<InfoPopupStrategy> {
        auto data = context.TryShare<Context>();
        return data ? Engine::MakeOwned<Strategy>(std::move(data)) : nullptr;
      });
    }
  };
  static Engine::Owned<InfoPopupStrategy> For(const Engine::Any& context);  // null: no strategy takes such a context

 protected:
  static void Track(const std::string& name, const std::string& category, bool isDone);

 private:
  using Make = Engine::Owned<InfoPopupStrategy> (*)(const Engine::Any& context);
  static void AddKind(Make make);
};

}  // namespace Quib
