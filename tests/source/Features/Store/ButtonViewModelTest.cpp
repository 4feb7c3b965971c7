// Tests buttons whose look and action depend on the situation.
#include <gtest/gtest.h>

#include "framework/Locator/ServiceFactory.h"
#include "framework/UI/UIManager.h"
#include "source/Common/FSM/ButtonStates.h"
#include "source/Features/Rewards/Popups/CloseOnClickBackgroundViewModel.h"
#include "source/Features/Store/Energy/ResourceGatedButtonViewModel.h"
#include "source/Features/Store/ShopEnergyData.h"
#include "source/Features/Store/StoreLinkFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/Items/PlayerItem.h"
#include "tests/support/TestScene.h"

namespace {

using Morvent::MessageRouter;
using Morvent::UIManager;

struct Purse : Quib::InventoryFacade {
  Purse() : InventoryFacade(nullptr, nullptr, nullptr) { Currency.GemId = "gem"; }
  int32_t GetItemQuantity(const std::string& gameItemId) const override { return gameItemId == "gem" ? Gems : 0; }
  int32_t Gems = 10;
};

struct PayViewModel : Quib::ResourceGatedButtonViewModel {
  std::shared_ptr<Quib::IState> EnoughState() const { return _enoughResouceState; }
  DESCRIBED(PayViewModel)
};
DESCRIBE(PayViewModel, Quib::ResourceGatedButtonViewModel);

struct ButtonViewModelTest : testing::Test, TestScene {
  ButtonViewModelTest() {
    Load(
        R"({ "name": "Pay", "PayViewModel": { "_refreshEnabledTextColor": "#00FF00" } }, { "name": "Behind", "CloseOnClickBackgroundViewModel": {} })");
    App->Frame();
    UIManager::Instance().RegisterState(0, "HOME");
    UIManager::Instance().RegisterState(1, "SHOP");
    Glidan::ServiceFactory::Instance().RegisterSingleton<Quib::InventoryFacade>(Engine::MakeOwned<Purse>());
  }
  // Returns how the player sees the button: "hidden", "closed", "too dear" or "open".
  static std::string Look() {
    auto& pay = Find<PayViewModel>("Pay");
    if (!pay.IsButtonVisible.Value()) return "hidden";
    if (!pay.ResourceButtonInteractive.Value()) return "closed";
    return pay.ResourceButtonColor.Value() == Engine::Color{1, 0, 0, 1} ? "too dear" : "open";
  }
  static void Receive(const std::string& itemId, int32_t gems) {
    static_cast<Purse&>(*Glidan::ServiceFactory::Instance().Resolve<Quib::InventoryFacade>()).Gems = gems;
    auto item = std::make_shared<Quib::PlayerItem>();
    item->ItemId = itemId;
    MessageRouter::RaiseMessage(Quib::InventoryItemsMessage{false, {item}, {}});
  }
};

TEST_F(ButtonViewModelTest, APriceThatIsTooHighOpensTheShop) {
  auto& pay = Find<PayViewModel>("Pay");
  pay.SetData("something else");
  pay.OnShow();
  pay.Click();
  EXPECT_EQ(Look(), "hidden");
  pay.OnHide();

  pay.SetData(Quib::ResourceGatedButtonData{"gem", 10, "SHOP"});
  pay.OnShow();
  EXPECT_TRUE(pay.IsGem.Value());
  EXPECT_FALSE(pay.IsGold.Value());
  EXPECT_EQ(pay.ResourceButtonActivationCost, 10);
  EXPECT_EQ(pay.ResourceButtonColor, (Engine::Color{0, 1, 0, 1}));
  EXPECT_EQ(Look(), "open");
  pay.Click();
  EXPECT_TRUE(UIManager::Instance().CurrentStates().empty());

  Receive("sword", 9);
  EXPECT_EQ(Look(), "open");
  Receive("gem", 9);
  EXPECT_EQ(Look(), "too dear");
  pay.Click();
  const auto [state, context] = UIManager::Instance().CurrentStateContextMap().at(0);
  EXPECT_EQ(state, "SHOP");
  EXPECT_EQ(context.Get<Quib::ShopEnergyData>(),
            (Quib::ShopEnergyData{nullptr, "gem", 10, Quib::EEnergyPopupType::CampaignEnergy}));

  MessageRouter::RaiseMessage(Quib::WaitingStateStarted{nullptr});
  EXPECT_EQ(Look(), "too dear");
  MessageRouter::RaiseMessage(Quib::WaitingStateStarted{pay.EnoughState()});
  EXPECT_EQ(Look(), "closed");
  Receive("sword", 20);
  MessageRouter::RaiseMessage(Quib::WaitingStateFinished{});
  EXPECT_EQ(Look(), "open");
  pay.OnHide();
  Receive("gem", 0);
  EXPECT_EQ(Look(), "open");
}

TEST_F(ButtonViewModelTest, AClickGoesThroughAllStates) {
  std::string seen;
  const auto note = [&seen](const char* text) { return [&seen, text] { seen += text; }; };
  MessageRouter::AddListener<std::string>([&seen](const std::string& message) { seen += message; });
  auto inner = std::make_shared<Quib::ActionButtonStateDecorator>(note("inner "), nullptr);
  auto message = std::make_shared<Quib::RaiseMessageButtonStateDecorator<std::string>>("message ", inner);
  auto change = std::make_shared<Quib::ChangeUIStateButtonStateDecorator>("HOME", message);
  Quib::ActionButtonStateDecorator(note("outer"), change).Click();
  EXPECT_EQ(seen, "message inner outer");
  EXPECT_EQ(UIManager::Instance().CurrentStates(), std::vector<std::string>{"HOME"});
}

struct StoreLink : Quib::StoreLinkFacade {
  bool IsRunning() const override { return Runs; }
  void CancelSession() override { Runs = false; }
  bool Runs = true;
};

TEST_F(ButtonViewModelTest, AClickBesideAPopupClosesIt) {
  auto& behind = Find<Quib::CloseOnClickBackgroundViewModel>("Behind");
  const auto shown = [] { return UIManager::Instance().CurrentStates().size(); };
  UIManager::Instance().ChangeState("SHOP");
  behind.OnClickBackground();
  EXPECT_EQ(shown(), 0u);

  auto& services = Glidan::ServiceFactory::Instance();
  services.RegisterSingleton<Quib::StoreLinkFacade>(Engine::MakeOwned<StoreLink>());
  UIManager::Instance().ChangeState("SHOP");
  behind.OnClickBackground();  // the first click only ends the link that led to the store
  EXPECT_EQ(shown(), 1u);
  behind.OnClickBackground();
  EXPECT_EQ(shown(), 0u);
}

}  // namespace
