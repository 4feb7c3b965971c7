// The pages of crates that can be opened or fought for: a new one, one in a bank, and one of an opponent.

#include "source/Features/InfoPopups/CratePages.h"

#include "engine/core/Text.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Crates/BankFacade.h"
#include "source/Features/Crates/CrateDataInfo.h"
#include "source/Features/Crates/CrateInfoPopupContexts.h"
#include "source/Features/Crates/CrateOffer.h"
#include "source/Features/InfoPopups/ItemFacts.h"
#include "source/Features/Raids/MatchmakingEntry.h"
#include "source/Features/Raids/PvpBattleModeFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIBank.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Dialogs/GemConfirmation.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

InfoPage PageOf(const std::shared_ptr<GICrate>& crate) {
  if (!crate) return {};  // the catalogue no longer has the crate
  return {.Title = Engine::ToUpper(ItemFacts::Of(crate).Name),
          .Text = InfoPage::TextAbout(*crate),
          .ImageItem = crate,
          .Rewards = EInfoRewards::Crate,
          .RewardId = crate->HashReference(),
          .Crate = crate};
}

bool HasBrawlRules(const std::shared_ptr<GICrate>& crate) {
  return crate && (crate->HasTotem() || crate->HasRestrictedToons());
}

// Opening costs gems, so the player is asked first.
static InfoButton OpenNow(const std::shared_ptr<CrateDataInfo>& crate, Engine::Callback<void()> open) {
  const auto& money = The<InventoryFacade>()->Currency;
  const auto confirm = [crate, open = std::move(open)](int32_t) {
    GemConfirmation::Show(crate->CostToOpen(), "gem_confirmation_crates", open, 2);
  };
  return {.Kind = EInfoButton::Pay,
          .Text = Localized("bank_open_now"),
          .CostItem = The<GameItemFacade>()->GetGameItemById(money.GemId),
          .Cost = crate->CostToOpen(),
          .CanPay = money.Gem >= crate->CostToOpen(),
          .Press = confirm};
}

// ---- A new crate

class CrateInfoPopupStrategy : public InfoPopupStrategy {
 public:
  explicit CrateInfoPopupStrategy(std::shared_ptr<CrateInfoPopupContext> context) : _context(std::move(context)) {}

  InfoPage CreatePage() override {
    const auto open = [context = _context] {
      if (context->OpenInstantCrate()) Track(context->CrateData->Name(), "popup_crate", true);
    };
    InfoPage page = PageOf(_context->CrateData->GameItem);
    if (_context->CrateData->CanOpenAtOnce()) page.Buttons = {OpenNow(_context->CrateData, open)};
    page.TimeLabel = Localized("info_btn_delivery_open_time");
    page.SecondsLeft = _context->CrateData->TimeToOpenInSeconds();
    return page;
  }
  void OnClose() override { Track(_context->CrateData->Name(), "popup_crate", false); }

 private:
  std::shared_ptr<CrateInfoPopupContext> _context;
};
static const InfoPopupStrategy::Kind<CrateInfoPopupContext, CrateInfoPopupStrategy> _newCrates;

// ---- A crate in a bank: others may fight for it meanwhile

class BankCrateInfoPopupStrategy : public InfoPopupStrategy {
 public:
  explicit BankCrateInfoPopupStrategy(std::shared_ptr<BankCrateInfoPopupContext> context)
      : _context(std::move(context)) {}

  InfoPage CreatePage() override {
    if (const auto crate = _context->BankData->GetCrate()) _context->CrateData = crate;
    const CrateOffer offer = CrateOffer::Of(*_context->BankData);
    InfoPage page = PageOf(_context->CrateData->GameItem);
    if (offer.Kind != ECrateOffer::None) page.Buttons = {ButtonFor(offer)};
    if (offer.SecondsLeft < 1 || offer.Kind == ECrateOffer::UnderAttack) return page;
    if (offer.Kind == ECrateOffer::OpenForGems) page.TimeLabel = Localized("info_button_opening");
    page.SecondsLeft = offer.SecondsLeft;
    return page;
  }
  void OnClose() override {
    if (HasBrawlRules(_context->CrateData->GameItem)) return;
    Track(_context->BankData->GameItem->Name() + " " + _context->CrateData->Name(), "bank_crate", false);
  }

 private:
  // The attack may be over when the player presses the button: then it opens the crate.
  InfoButton ButtonFor(const CrateOffer& offer) const {
    const auto context = _context;
    if (offer.Kind == ECrateOffer::Revenge) {
      return {.Kind = EInfoButton::Fight, .Text = Localized("bank_revenge"), .Press = [context](int32_t) {
                context->Revenge();
              }};
    }
    InfoButton button = offer.SecondsLeft > 0 ? OpenNow(context->CrateData, [context] { context->OpenInstantCrate(); })
                                              : InfoButton{.Text = Localized("character_screen_side_menu_open"),
                                                           .Press = [context](int32_t) { context->OpenCrate(); }};
    if (offer.Kind == ECrateOffer::UnderAttack) {
      button.Kind = EInfoButton::Fight;
      button.Text = Localized("bank_under_attack");
    }
    return button;
  }

  std::shared_ptr<BankCrateInfoPopupContext> _context;
};
static const InfoPopupStrategy::Kind<BankCrateInfoPopupContext, BankCrateInfoPopupStrategy> _bankCrates;

// ---- A crate of an opponent

class MatchmakingInfoPopupStrategy : public InfoPopupStrategy {
 public:
  explicit MatchmakingInfoPopupStrategy(std::shared_ptr<MatchmakingEntry> entry) : _entry(std::move(entry)) {}

  InfoPage CreatePage() override {
    const auto fight = [entry = _entry](int32_t) {
      Track(NameOf(*entry), "matchmaking", true);
      The<PvpBattleModeFacade>()->StartRaidMatchSetup(entry);
    };
    InfoPage page = PageOf(_entry->Crate);
    page.Buttons = {{.Kind = EInfoButton::Fight, .Text = Localized("ui_text_battle_select_attack"), .Press = fight}};
    page.TimeLabel = Localized("info_button_opening");
    page.SecondsLeft = _entry->TimeToOpen;
    return page;
  }
  void OnClose() override {
    if (!HasBrawlRules(_entry->Crate)) Track(NameOf(*_entry), "matchmaking", false);
  }

 private:
  static std::string NameOf(const MatchmakingEntry& entry) { return entry.Crate ? entry.Crate->Name() : ""; }

  std::shared_ptr<MatchmakingEntry> _entry;
};
static const InfoPopupStrategy::Kind<MatchmakingEntry, MatchmakingInfoPopupStrategy> _opponents;

}  // namespace Quib
