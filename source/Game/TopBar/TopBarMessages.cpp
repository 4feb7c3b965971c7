#include "source/Game/TopBar/TopBarMessages.h"

#include "source/Game/Catalogue/Models/GIResources.h"

namespace Quib {

static UIRewardType KindOf(TokenBehaviour token) {
  return token == TokenBehaviour::SpinRefill          ? UIRewardType::Ticket
         : token == TokenBehaviour::PremiumSpinRefill ? UIRewardType::GoldenTicket
                                                      : UIRewardType::Unknown;
}
static UIRewardType KindOf(CurrencyBehaviour currency) {
  return currency == CurrencyBehaviour::HardCurrency ? UIRewardType::Gem
         : currency == CurrencyBehaviour::Trophy     ? UIRewardType::Trophy
                                                     : UIRewardType::Gold;
}

UIRewardType HUDInfoMessage::GIModelToUIRewardType(const GIModel& gameItem) {
  if (const auto* token = dynamic_cast<const GIToken*>(&gameItem)) return KindOf(token->Behaviour());
  if (const auto* currency = dynamic_cast<const GICurrency*>(&gameItem)) return KindOf(currency->Behaviour());
  switch (gameItem.Type()) {
    case GameItemType::Material:
      return UIRewardType::Material;
    case GameItemType::Experience:
    case GameItemType::AccountExperience:
      return UIRewardType::XP;
    default:
      return UIRewardType::Unknown;
  }
}

}  // namespace Quib
