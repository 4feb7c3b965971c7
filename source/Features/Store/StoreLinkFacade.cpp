#include "source/Features/Store/StoreLinkFacade.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "framework/UI/UIContext.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Store/ShopFacade.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Features/Store/StoreStates.h"
#include "source/Game/Inventory/MissingItems.h"
#include "source/Game/Inventory/RecipeChecker.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;

static const InitializeInventoryFacade::Entry<StoreLinkFacade> _entry(5);

static constexpr int32_t _confirmationLayer = 1;
static constexpr const char* _shop = UIStateConstants::SHOP_GENERIC;

// ---- Missing items

bool StoreLinkFacade::NeedLinkToStore(const GIRecipe& recipe) const {
  return The<StoreFacade>()->HasStoreLinkElements(recipe);
}
bool StoreLinkFacade::NeedLinkToStore(const Price& price) const {
  return The<StoreFacade>()->HasStoreLinkElements(price);
}

void StoreLinkFacade::LinkToStore(const GIRecipe& recipe) {
  LinkToStore(The<StoreFacade>()->GetRequiredItemsList(recipe), true);
}
void StoreLinkFacade::LinkToStore(const Price& price) {
  LinkToStore(The<StoreFacade>()->GetRequiredItemsList(price), false);
}
void StoreLinkFacade::LinkToStore(const std::vector<RecipeIngredient>& price, bool showsAmount) {
  const auto lacked = RecipeChecker::GetInsufficientStoreElements(price);
  const EStoreElement element = lacked.empty() ? EStoreElement::Gold : lacked[0];
  int32_t amount = 0;
  for (const RecipeIngredient& part : price) {
    if (RecipeChecker::GetInsufficientStoreElements({part}) == std::vector{element}) amount = part.Amount;
  }
  LinkToStore(element, showsAmount ? amount : 0);
}

void StoreLinkFacade::LinkToStore(EStoreElement sessionType, int32_t neededAmount) {
  if (!MissingItems::Find(sessionType, neededAmount)) OpenConfirmation(sessionType);
}

// ---- Going to the store

EStoreElement StoreLinkFacade::CurrentSessionType() const {
  if (_unconfirmed) return _unconfirmed->Element;
  return _entered.empty() ? EStoreElement::Gold : _entered.back().Element;
}

void StoreLinkFacade::OpenConfirmation(EStoreElement element) {
  UIManager& ui = UIManager::Instance();
  _unconfirmed =
      Session{element, UIManagerUtils::GetActiveStateOnLayer(_confirmationLayer), ui.CurrentStateContextMap()};
  ui.ChangeState(StoreStates::INSUFFICIENT_GEMS);
}

void StoreLinkFacade::ConfirmSession() {
  UIManager& ui = UIManager::Instance();
  ui.DisableLayer(_confirmationLayer);
  if (!_unconfirmed) return;
  for (int32_t layer = 1; layer < int32_t(ui.OrderedStates().size()); ++layer) {
    if (!ui.OrderedStates()[size_t(layer)].empty()) ui.DisableLayer(layer);
  }
  _entered.push_back(*std::exchange(_unconfirmed, std::nullopt));
  The<ShopFacade>()->OpenStoreForElement(_entered.back().Element);
}

void StoreLinkFacade::CancelSession() {
  const auto session = std::exchange(_unconfirmed, std::nullopt);
  if (!session || session->StateBelow.empty()) return UIManager::Instance().DisableLayer(_confirmationLayer);
  const auto below =
      std::ranges::find(session->Shown, session->StateBelow, [](const auto& shown) { return shown.first; });
  Engine::RunOnMainThread([popup = *below] { UIManager::Instance().ChangeState(popup.first, popup.second); }, true);
}

// ---- Coming back

bool StoreLinkFacade::ExitStoreSession() {
  _hideHomeButton = false;
  // The player hasn't left for the store yet, so nothing has to be restored.
  if (std::exchange(_unconfirmed, std::nullopt)) return true;
  if (_entered.empty()) return false;
  const Session session = std::move(_entered.back());
  _entered.pop_back();
  for (const auto& [state, context] : session.Shown) Restore(state, context);
  return true;
}

void StoreLinkFacade::Restore(const std::string& state, const Engine::Any& context) {
  auto* parameters = context.As<Morvent::UIContext>();
  if (!parameters || parameters->empty()) return UIManager::Instance().ChangeState(state, context);
  auto store = parameters->find("context");
  if (state == _shop && store != parameters->end()) {
    auto identifier = Engine::EnumValue<EStoreIdentifier>(store->second);
    The<ShopFacade>()->SelectStore(identifier.value_or(EStoreIdentifier::None));
  }
  UIManager::Instance().ForceState(state, context);
}

}  // namespace Quib
