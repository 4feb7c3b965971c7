/*
 * Fills the developers' menu with rows and turns a press on a row's button into a request. OnShow
 * refreshes the labels and, once the inventory and the calendars are available, calls Fill a
 * single time. OnRequestButtonPress finds the kind of the row and hands it to the matching
 * Request, which disables the item buttons through DebugItemInteractable; Reset enables them
 * again, mostly as the callback of the request. The other methods change pages, show ads, raise
 * errors or pass a press on to another service.
 */
#include "source/Features/Debug/Menu/DebugGenericViewModel.h"

#include "engine/assets/Scenes.h"
#include "engine/core/DateTime.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/ui/Controls.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "protocol/error_codes.h"
#include "source/Common/Assets/AssetBundleManager.h"
#include "source/Common/Environment/QuibServiceConfiguration.h"
#include "source/Common/Errors/DebugErrorHandling.h"
#include "source/Common/Errors/ServiceErrorNotifier.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Ads/AdvertisementManager.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Features/Crates/CrateFacade.h"
#include "source/Features/Debug/Sandbox/BattleSandbox.h"
#include "source/Features/Goals/DailyGoalsAndQuestsFacade.h"
#include "source/Features/Legal/HelpFacade.h"
#include "source/Features/LoginCalendar/LoginCalendarFacade.h"
#include "source/Features/LoginCalendar/LoginCalendarInfo.h"
#include "source/Features/Missions/Prediction/IdleMissionPredictionService.h"
#include "source/Features/Profile/ProfileMessages.h"
#include "source/Features/StatBoosts/StatBoostFacade.h"
#include "source/Features/StatBoosts/StatBoostPlayerInfo.h"
#include "source/Features/Tutorial/TutorialFacade.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIAccountExperience.h"
#include "source/Game/Catalogue/Models/GIAlliance.h"
#include "source/Game/Catalogue/Models/GICharacterPromotion.h"
#include "source/Game/Catalogue/Models/GIExperience.h"
#include "source/Game/Device/MobileFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(DebugGenericViewModel, ViewModel, VideoAdAvailable, OfferWallAvailable, DebugItemInteractable,
         DebugUpdateNameInteractable, UpdateQuestsInteractable, ContextualTutorialsEnabled, BuildInformation,
         PredictionVersion, DownloadInformation, ItemsContainer, ItemTypeTemplate, DebugGenericItemTypes,
         AvailableMenus, _battleSandboxObject, _giftGrabObject, _tutorialObject, _textInput,
         _allianceFeatureRequiredLevel, SwitchMenu, ToggleBattleSandboxVisibility, ToggleGiftGrabVisibility,
         ToggleTutorialVisibility, UpdateFilter, OnRequestButtonPress, UpdateName, StartCreateAlliance,
         UpdateGoalsAndQuests, OnMaximizeTierStarsPress, EnduranceTowerToggleEnableAllStages,
         EnduranceTowerExhaustAllCharacters, EnduranceTowerReviveAllCharacters, ShowVideoAd, ShowOfferWall,
         OnRequestHelpButtonPress, OnForceUpdate, OnForceServerError, OnResetGame, OpenErrorHandlingTool,
         OpenTutorialSteps, SkipTutorial, EnduranceTowerStagesToggleText, InvalidBattlesToggleText,
         ToggleInvalidBattles);

static std::string StagesText(bool areOpen) {
  return std::string("Toggle Stages Enabled\n") + (areOpen ? "(All Unlocked)" : "(Standard)");
}

static std::string BattlesText(bool areInvalid) { return areInvalid ? "Battles: all invalid" : "Battles: as fought"; }

// The menu can be opened before the login, when there are no items to list yet.
void DebugGenericViewModel::OnShow() {
  ViewModel::OnShow();
  // Showing the menu again also frees buttons that are still disabled because a request hasn't
  // called back.
  DebugItemInteractable = DebugUpdateNameInteractable = UpdateQuestsInteractable = true;
  ContextualTutorialsEnabled = !TutorialFacade::DisableContextualTutorials();
  EnduranceTowerStagesToggleText = StagesText(The<DebugGenericFacade>()->AreTowersOpen());
  InvalidBattlesToggleText = BattlesText(EndMatchSystem::ForcesInvalidBattles);
  BuildInformation =
      QuibServiceConfiguration::Instance().EnvironmentName + " - " + MobileFacade::GetClientVersionForBackend();
  PredictionVersion = std::string("[Prediction Version]: ") + Prediction::PredictionVersionUtils::GetVersion();
  // IsBack is read and cleared in one step, so the sandbox page comes up once after a return from
  // the sandbox, and the next opening shows the current page again.
  ShowOnly(std::exchange(The<BattleSandbox>()->IsBack, false) ? _battleSandboxObject : AvailableMenus.at(_currentMenu));
  // Tried at each showing until both services exist; after that, _isFilled keeps the rows from
  // being added twice.
  if (!_isFilled && The<InventoryFacade>() && The<LoginCalendarFacade>()) Fill();
}

void DebugGenericViewModel::HandleFrame() {
  if (!IsShown()) return;
  // Read anew in each frame while the menu is shown, so the menu needs no subscription to the ads
  // or the downloads.
  VideoAdAvailable = AdvertisementManager::RewardedVideo.State == EAdvertisementState::Available;
  OfferWallAvailable = AdvertisementManager::OfferWall.State == EAdvertisementState::Available;
  const auto& bundles = AssetBundleManager::Instance();
  DownloadInformation = StringUtils::TryFormat("{0}/{1}", StringUtils::GetParsedSize(bundles.GetCurrentDownloadSize()),
                                               StringUtils::GetParsedSize(bundles.GetTotalDownloadedSize()));
}

// ---- Pages

void DebugGenericViewModel::SwitchMenu() {
  // With three pages the index runs 0, 1, 2, 0. The list must not be empty, as the remainder of a
  // division by 0 is undefined.
  _currentMenu = (_currentMenu + 1) % AvailableMenus.size();
  ShowOnly(AvailableMenus[_currentMenu]);
}

// Activates the given page and deactivates the others, the three extra pages included. These join
// only the local copy of the list, so SwitchMenu doesn't cycle through them.
void DebugGenericViewModel::ShowOnly(const Engine::Ref<Engine::SceneObject>& shown) {
  auto all = AvailableMenus;
  all.insert(all.end(), {_battleSandboxObject, _giftGrabObject, _tutorialObject});
  for (const auto& page : all) {
    if (page) page->SetActive(page == shown);
  }
}

// ---- The rows

void DebugGenericViewModel::Fill() {
  // Set even if the boosts are still to come: they arrive through their own event, and another run
  // of Fill would double the other rows.
  _isFilled = true;
  AddLevels();
  AddKinds();
  for (const RowOptions& options : DebugGenericItemTypes) {
    auto& type = AddType();
    type.Initialize(options, ItemsContainer);
    SetFilter.Add(Engine::Bind<&DebugGenericItemTypeView::UpdateFilter>(&type));
  }
  AddFiltered(EGenericItemType::InboxMessage, "Inbox Messages",
              {.DesiredAmount = 60, .RangeMax = 600, .RangeMin = 1, .IsRange = true});
  const auto boosts = The<StatBoostFacade>();
  // Without a config there are no groups of boosts to list, so the section waits for the event.
  if (boosts->GetConfig()) return AddStatBoosts();
  boosts->OnConfigUpdated.Add(Engine::Bind<&DebugGenericViewModel::AddStatBoosts>(this));
}

// The copy is still blank; the caller has to initialize it.
DebugGenericItemTypeView& DebugGenericViewModel::AddType() { return Engine::Copy(ItemTypeTemplate, ItemsContainer); }

// Adds a section that also follows the developer's filter text.
void DebugGenericViewModel::AddFiltered(EGenericItemType type, const std::string& title, const RowOptions& options) {
  auto& view = AddType();
  view.Initialize(type, title, options, ItemsContainer);
  SetFilter.Add(Engine::Bind<&DebugGenericItemTypeView::UpdateFilter>(&view));
}

void DebugGenericViewModel::AddStatBoosts() {
  // Unsubscribes first, so that later updates of the config don't add the section again. When Fill
  // calls this directly, there is no subscription yet and nothing to remove.
  The<StatBoostFacade>()->OnConfigUpdated.Remove(Engine::Bind<&DebugGenericViewModel::AddStatBoosts>(this));
  AddFiltered(EGenericItemType::StatBoost, "Stat Boost", {.IsRange = true});
}

// Adds two sections for the player's level: one requests the experience that is missing, the other
// the level itself. At level 12 of 60, both sliders run from 13 to 60 and start at 13. At the
// highest level there is nothing left to choose, so neither is added.
void DebugGenericViewModel::AddLevels() {
  const auto& experience = The<InventoryFacade>()->PlayerExperience;
  if (experience.Level >= experience.MaxLevel) return;
  RowOptions options{.GameItemType = GameItemType::PlayerProgression,
                     .DesiredAmount = experience.Level + 1,
                     .RangeMax = experience.MaxLevel,
                     .RangeMin = experience.Level + 1,
                     .IsRange = true,
                     .HasCheckbox = true};
  for (const char* title : {"Set Player Level", "Set Player Level Immediately"}) {
    auto& type = AddType();
    type.Initialize(options, ItemsContainer);
    type.SetTitle(title);
    SetFilter.Add(Engine::Bind<&DebugGenericItemTypeView::UpdateFilter>(&type));
    // Changes the shared options for the second pass: only the first section has the checkbox, and
    // only the second is immediate.
    options.HasCheckbox = false;
    options.IsImmediate = true;
  }
}

// Unlike the sections from AddFiltered, these aren't subscribed to SetFilter here.
void DebugGenericViewModel::AddKinds() {
  using enum EGenericItemType;
  AddType().Initialize(AllMaterials, "All Materials",
                       {.DesiredAmount = 5000, .RangeMax = 10000, .RangeMin = 1, .IsRange = true}, ItemsContainer);
  static constexpr const char* clock = "Set Game Clock Time [Client Only - this may break the requests in backend]";
  auto& time = AddType();
  // Hours and minutes go to the same view under one title. Amounts below 0 are allowed: -72 hours
  // reach RequestTime as -4320.
  time.Initialize(SumHoursDebug, clock, {.RangeMax = 72, .RangeMin = -72, .IsRange = true}, ItemsContainer);
  time.Initialize(SumMinutesDebug, clock, {.RangeMax = 60, .RangeMin = -60, .IsRange = true}, ItemsContainer);
  AddType().Initialize(AllCalendars, "All Calendars", {.IsRange = true}, ItemsContainer);
  AddType().Initialize(LoginCalendar, "LoginCalendars", {.IsRange = true}, ItemsContainer);
}

// ---- Their requests

void DebugGenericViewModel::OnRequestButtonPress(Engine::Ref<DebugButtonBinding> pOrigin) {
  // Neither row class derives from the other, so at most one cast succeeds and their order doesn't
  // matter. A view of another class is ignored.
  const auto view = pOrigin->View;
  if (const auto* item = dynamic_cast<const DebugGenericGameItemView*>(view.Get())) return Request(*item);
  if (const auto* row = dynamic_cast<const DebugGenericItemView*>(view.Get())) Request(*row);
}

// Requests what a catalogue row stands for. The amount means different things: the level to reach
// for the player's progression, and otherwise the number passed on for the promotion or the item.
void DebugGenericViewModel::Request(const DebugGenericGameItemView& row) {
  const auto facade = The<DebugGenericFacade>();
  const auto inventory = The<InventoryFacade>();
  const auto done = Engine::Bind<&DebugGenericViewModel::OnItemIncrementDone>(this);
  const auto reset = Engine::Bind<&DebugGenericViewModel::Reset>(this);
  const std::shared_ptr<GIModel> item = row.Item.Value();
  const bool isScore = row.Id() == inventory->Currency.TrophyId || row.Id() == inventory->Currency.MaskId;
  if (row.IsImmediate && isScore) return;  // the score only changes through battles

  // Comes after the early return above, which sends no request: no callback would follow it to
  // enable the buttons again.
  DebugItemInteractable = false;
  if (item->Type() == GameItemType::PlayerProgression) {
    if (row.IsImmediate) return facade->RequestLevel(row.Amount(), reset);
    const auto& now = inventory->PlayerExperience;
    // The amount is the level to reach, not the number of levels to add. If the interval from
    // level 5 to level 7 gives 300 and the player already has 30 at level 5, 270 is missing.
    const int32_t missing =
        now.Experience->GetExperienceFromLevelInterval(now.Level, row.Amount()) - now.CurrentLevelXp;
    const auto experience = The<GameItemFacade>()->GetFirstOrDefaultItemByType<GIAccountExperience>();
    // A typed level may lie at or below the current one. If the interval then gives 0 and the
    // player has 30, the result of -30 is sent as 0. The request names the item for account
    // experience instead of the row's own item.
    return facade->RequestItemIncrement(experience->Id(), std::max(0, missing), false, done);
  }
  // The request takes the id of the character, not that of the promotion item in the row.
  if (const auto* promotion = dynamic_cast<const GICharacterPromotion*>(item.get())) {
    return facade->RequestOwnedCharacterPromotion(promotion->CharacterId(), row.Amount(), done);
  }
  facade->RequestItemIncrement(row.Id(), row.Amount(), row.IsSharedModel(), done);
}

// For a new crate, opens the popup in which the player chooses a bank for it.
void DebugGenericViewModel::OnItemIncrementDone(const DebugGenericFacade::Item& requestedItem) {
  // Comes before the check for a crate, so the buttons are enabled again for other items and for a
  // null result, too. The cast turns both into null.
  Reset();
  const auto crate = std::dynamic_pointer_cast<PlayerItemCrate>(requestedItem);
  if (!crate) return;
  // Registered before the popup opens, so that CrateFacade already has the crate when the player
  // is asked about it.
  The<CrateFacade>()->RegisterNewCrate(crate);
  auto& screens = Morvent::UIManager::Instance();
  screens.ChangeState(UIStateConstants::CRATES_POPUP);
  screens.DisableLayer(Morvent::UIManager::DebugLayerIndex);
}

void DebugGenericViewModel::Request(const DebugGenericItemView& row) {
  const auto facade = The<DebugGenericFacade>();
  const auto reset = Engine::Bind<&DebugGenericViewModel::Reset>(this);
  // From here on, each branch must pass Reset on as a callback or call it. A new case that does
  // neither leaves the item buttons disabled until the menu is shown again.
  DebugItemInteractable = false;
  switch (row.Type) {
    using enum EGenericItemType;
    case InboxMessage:
      // Widened before the multiplication. The slider's default end of 600 gives 36,000,000, but a
      // typed 40,000 gives 2,400,000,000, which doesn't fit into int32_t.
      return facade->RequestSendInboxMessage(row.Id(), int64_t(row.Amount()) * 60'000, reset);
    case AllMaterials:
      return RequestMaterials(row.Amount());
    case StatBoost:
      return RequestBoosts(row);
    case LoginCalendar:
    case AllCalendars:
      return RequestCalendars(row);
    case SumHoursDebug:
      // RequestTime takes minutes, so 2 hours are passed as 120; the case for minutes passes its
      // amount unchanged.
      return facade->RequestTime(row.Amount() * 60, reset);
    case SumMinutesDebug:
      return facade->RequestTime(row.Amount(), reset);
  }
}

// Requests the same amount of each material, apart from those whose name holds one of the three
// words anywhere.
void DebugGenericViewModel::RequestMaterials(int32_t amount) {
  // A copy of the list, so erasing from it leaves the catalogue as it is.
  auto materials = The<GameItemFacade>()->GetGameItemsByType(GameItemType::Material);
  std::erase_if(materials, [](const auto& material) {
    return std::ranges::any_of(std::array{"legacy", "deprecated", "boss"},
                               [&](const char* word) { return StringUtils::Contains(material->Name(), word, true); });
  });
  The<DebugGenericFacade>()->RequestMultipleItems(materials, amount, Engine::Bind<&DebugGenericViewModel::Reset>(this));
}

// Handles the three contexts that a calendar row can have: one calendar, a list of calendars, or a
// list of other rows. The context must be one of these, as the last isn't checked. Rows count days
// from 1 and the requests from 0, so day 1 is sent as 0.
void DebugGenericViewModel::RequestCalendars(const DebugGenericItemView& row) {
  using Calendar = DebugGenericFacade::Calendar;
  const auto facade = The<DebugGenericFacade>();
  const auto reset = Engine::Bind<&DebugGenericViewModel::Reset>(this);
  if (const Calendar calendar = row.Context.TryShare<LoginCalendarInfo>()) {
    return facade->RequestLoginCalendarSetCurrentDay(calendar, row.Amount() - 1, reset);
  }
  if (const auto* calendars = row.Context.As<std::vector<Calendar>>()) {
    return facade->RequestAllCalendars(*calendars, row.Amount() - 1, reset);
  }
  // This row only stands for others, each of which is requested with the amount of its own slider.
  // Resetting first matters if the list is empty, as no request would then do it. Otherwise each
  // request disables the buttons again, and the first answer enables them even if others are still
  // under way.
  Reset();
  for (const auto& one : *row.Context.As<std::vector<Engine::Ref<DebugGenericItemView>>>()) Request(*one);
}

// The request replaces all boosts, so it also holds the current levels of those that aren't chosen. A row without a
// context chooses all.
void DebugGenericViewModel::RequestBoosts(const DebugGenericItemView& row) {
  const auto boosts = The<StatBoostFacade>();
  const auto* chosen = row.Context.As<StatBoostDebugContext>();
  DebugGenericFacade::BoostLevels levels;
  // The section for boosts is added only once the config has come, so it isn't checked here.
  for (const auto& group : boosts->GetConfig()->Groups) {
    for (const auto& [category, steps] : group->BoostsMap) {
      // Both ids must match, since the same category can occur in several groups.
      const bool isChosen = !chosen || (chosen->GroupId == group->Identifier && chosen->CategoryId == category);
      // The number of steps is the highest level: with 5 steps, an amount of 9 becomes 5. This
      // bound applies to chosen boosts; the others keep the player's level as it is.
      const int32_t level = isChosen ? std::min(row.Amount(), int32_t(steps.size()))
                                     : boosts->GetPlayerInfo()->GetLevel(group->Identifier, category);
      // Level 0 is left out of the request. Choosing 0 therefore drops a boost, as whatever the
      // request doesn't hold is replaced by nothing.
      if (level > 0) levels[group->Identifier][category] = int16_t(level);
    }
  }
  The<DebugGenericFacade>()->RequestStatBoosts(levels, Engine::Bind<&DebugGenericViewModel::Reset>(this));
}

// ---- The player

void DebugGenericViewModel::UpdateName() {
  const std::string name = _textInput->Text();
  // Counts UTF-16 units, not bytes: a single é takes two bytes in UTF-8 but only one unit, so it
  // is too short. Too short a name is ignored without a message.
  if (Engine::ToUtf16(name).size() < 2) return;
  DebugUpdateNameInteractable = false;
  // The callback ignores its argument, so the message is raised and the button enabled whatever
  // the result.
  AccountSystem::Instance().ChangePlayerName(name, Engine::Bind(this, [this](bool) {
                                               Morvent::MessageRouter::RaiseMessage(PlayerNameMessage());
                                               DebugUpdateNameInteractable = true;
                                             }));
}

static const std::string& AnyOf(const std::vector<std::string>& ids) {
  // An empty list makes at throw, so the callers need at least one id.
  return ids.at(size_t(Engine::Random::Range(0, int32_t(ids.size()))));
}

// Creates an alliance with a generated name and a random flag. It does nothing if the player's
// level is too low or the player is already in an alliance.
void DebugGenericViewModel::StartCreateAlliance() {
  const auto alliances = The<AllianceFacade>();
  if (The<InventoryFacade>()->PlayerExperience.Level < _allianceFeatureRequiredLevel) return;
  if (alliances->IsPlayerInAlliance()) return;
  const auto looks = The<GameItemFacade>()->GetFirstOrDefaultItemByType<GIAlliance>();
  // Converted to double before the division, so the fraction of a second survives: 1500 becomes
  // 1.5 and not 1.
  const auto now = Engine::DateTime::FromUnixSeconds(double(The<GlobalTimeFacade>()->ServerTime()) / 1000).ToLocal();
  const AllianceDetails details{.Name = "Automatic-" + now.Text("yyyy-MM-dd HH:mm:ss"),
                                .FlagSourceId = AnyOf(looks->FlagSources()),
                                .FlagPaletteId = AnyOf(looks->FlagPalettes())};
  // The callback owns the lock, which therefore lasts at least until the alliance is created. The
  // game is then reset.
  alliances->CreateAlliance(details, Engine::Bind(this, [this, lock = UIManagerUtils::Lock(true)] { OnResetGame(); }),
                            {});
}

void DebugGenericViewModel::UpdateGoalsAndQuests() {
  UpdateQuestsInteractable = false;
  The<DailyGoalsAndQuestsFacade>()->LoadQuestsAsSoonAsPossible(
      Engine::Bind(this, [this] { UpdateQuestsInteractable = true; }));
}

void DebugGenericViewModel::OnMaximizeTierStarsPress() { The<DebugGenericFacade>()->RequestMaximizeTierStars(); }
void DebugGenericViewModel::EnduranceTowerToggleEnableAllStages() {
  // The label uses the state that the toggle returns, so it needn't be asked for separately.
  EnduranceTowerStagesToggleText = StagesText(The<DebugGenericFacade>()->ToggleEnableEnduranceTowerStages());
}
void DebugGenericViewModel::EnduranceTowerExhaustAllCharacters() {
  The<DebugGenericFacade>()->RequestEnduranceTowerExhaustAllCharacters();
}
void DebugGenericViewModel::EnduranceTowerReviveAllCharacters() {
  The<DebugGenericFacade>()->RequestEnduranceTowerReviveAllCharacters();
}
void DebugGenericViewModel::ToggleInvalidBattles() {
  // The flag lives in EndMatchSystem and outlasts the menu's closing; OnShow reads it back for the
  // label.
  EndMatchSystem::ForcesInvalidBattles = !EndMatchSystem::ForcesInvalidBattles;
  InvalidBattlesToggleText = BattlesText(EndMatchSystem::ForcesInvalidBattles);
}

// ---- The game

void DebugGenericViewModel::ShowVideoAd() {
  AdvertisementManager::ShowRewardedVideo(EAdPlacement::HomeScreenTotem, {}, {});
}
void DebugGenericViewModel::ShowOfferWall() { AdvertisementManager::ShowOfferWall(); }
void DebugGenericViewModel::OnRequestHelpButtonPress() { The<HelpFacade>()->RequestSupport(true); }

// Hands the notifier a made-up error, so its handling can be tried without a request that really
// fails.
static void Notify(EServiceErrorGroup service, Client::TECustomErrorType error) {
  The<ServiceErrorNotifier>()->NotifyServiceError(ServerError(service, error, "", ""));
}
void DebugGenericViewModel::OnForceUpdate() {
  Notify(EServiceErrorGroup::Account, Client::TECustomErrorType::ERROR_CLIENT_MUST_FORCE_UPDATE);
}
void DebugGenericViewModel::OnForceServerError() {
  const auto all = Engine::EnumValues<Client::TECustomErrorType>();
  const auto error = all.at(size_t(Engine::Random::Range(0, int32_t(all.size()))));
  // The choice is random, so the log is where the developer can look up which error was raised.
  Engine::Log::Info("Random error code : " + std::to_string(int32_t(error)) + " - " + Engine::EnumName(error));
  Notify(EServiceErrorGroup::Unknown, error);
}
void DebugGenericViewModel::OnResetGame() { The<QuibSceneManager>()->ResetGame(); }
void DebugGenericViewModel::OpenErrorHandlingTool() {
  // Additive loading keeps the current scene in place beside the tool.
  Engine::Scenes::Load(DebugErrorHandling::TOOL_SCENE_NAME, Engine::SceneMode::Additive);
}

void DebugGenericViewModel::SkipTutorial() {
  Morvent::UIManager::Instance().DisableLayer(Morvent::UIManager::DebugLayerIndex);
  The<DebugGenericFacade>()->RequestSkipFtue();
}
void DebugGenericViewModel::OpenTutorialSteps() {
  auto& screens = Morvent::UIManager::Instance();
  // The name of this state is written out here and isn't taken from UIStateConstants, so a change
  // to it must be repeated by hand.
  screens.ChangeState("FTUE_RECOVERY_DEBUGGER");
  screens.DisableLayer(Morvent::UIManager::DebugLayerIndex);
}

}  // namespace Quib
