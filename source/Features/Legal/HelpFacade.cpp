#include "source/Features/Legal/HelpFacade.h"

#include "sdk/customersupport/CustomerSupportPackage.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Legal/ExternalUrlFacade.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Account/DeviceService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static auto Support() { return Kestrix::CustomerSupport::CustomerSupportPackage::CustomerSupportApi; }

int32_t HelpFacade::NotificationCount() const { return Support() ? Support()->GetPendingNotificationsCount() : -1; }

void HelpFacade::RequestSupport(bool withData) const {
  if (!Support()) return;
  if (withData) SetupMetadata();
  Support()->ShowHelp();
}

static std::string AtLeast(int32_t minimum, int32_t value) {
  return value < minimum ? "FAILED_TO_RETRIEVE" : std::to_string(value);
}

static std::string AllianceName() {
  const auto alliances = The<AllianceFacade>();
  if (!alliances) return "FAILED_TO_RETRIEVE";
  return alliances->IsPlayerInAlliance() ? alliances->PlayerItemAlliance->Name : "NONE";
}

void HelpFacade::SetupMetadata() const {
  auto add = [](const char* key, const std::string& value) { Support()->AddCustomMetadata(key, value); };
  const auto inventory = The<InventoryFacade>();
  add("gold_count", AtLeast(0, inventory ? inventory->Currency.Gold : -1));
  add("gems_count", AtLeast(0, inventory ? inventory->Currency.Gem : -1));
  add("regular_spin_ticket_count", AtLeast(0, inventory ? inventory->Token.Tickets : -1));
  add("premium_spin_ticket_count", AtLeast(0, inventory ? inventory->Token.GoldenTickets : -1));
  add("alliance_name", AllianceName());
  add("player_level", AtLeast(1, inventory ? inventory->PlayerExperience.Level : -1));
  add("player_inventory_id", AccountSystem::Instance().Owner());
  const DeviceData* device = The<DeviceService>()->DeviceInfo();
  add("quib_device_id", device ? device->DeviceUniqueIdentifier : "FAILED_TO_RETRIEVE");
  add("facebook_connected", "false");
  add("event_spin_ticket_count", "NOT_IMPLEMENTED");
  add("alliance_wars_flags", "NOT_IMPLEMENTED");
}

void HelpFacade::ShowTerms() const { The<ExternalUrlFacade>()->OpenTermsOfAndConditions(); }
void HelpFacade::ShowPrivacy() const { The<ExternalUrlFacade>()->OpenPrivacyPolicy(); }

}  // namespace Quib
