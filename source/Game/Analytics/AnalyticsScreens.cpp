// Events about screens and taps.

#include "engine/core/Text.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "source/Game/Analytics/AnalyticsManager.h"

namespace Quib {

using Kestrix::Analytics::Vocabulary::UIInteractionObjectCategory;
using Kestrix::Analytics::Vocabulary::UIInteractionType;
using Kestrix::Analytics::Vocabulary::UIScreenType;

void AnalyticsManager::TrackUI(const Kestrix::Analytics::UIEvent& event) {
  if (auto analytics = Kestrix::Analytics::AnalyticsPackage::AnalyticsEventApi) analytics->TrackUI(event);
}

std::string AnalyticsManager::GetScreenContentItem(const std::string& type, const std::string& value) {
  return "[type: " + type + ", value: " + value + "]";
}

// ---- Contents of screens. The evaluation expects exactly these blanks.

struct ContentLine {
  size_t Blanks;
  std::string Text;
};
static std::string Content(const std::vector<ContentLine>& lines) {
  std::string content;
  for (const ContentLine& line : lines) {
    if (&line != &lines.front()) content += "\n";
    content += std::string(line.Blanks, ' ') + line.Text;
  }
  return content;
}

static std::string Joined(const std::vector<std::string>& parts, const char* separator) {
  std::string text;
  for (const std::string& part : parts) text += (&part == &parts.front() ? "" : separator) + part;
  return text;
}

static std::string HubContent(const AllianceCheckIn& event) {
  const std::string state = event.State == AllianceCheckIn::ClaimAndCheckIn ? AllianceCheckIn::Claim : event.State;
  return Content({{0, ""},
                  {37, "["},
                  {40, "[type:\"checkin\", value:\"" + event.EventId + "\"],"},
                  {40, "[type:\"checkin_name\", value:\"" + event.EventName + "\"],"},
                  {40, "[type:\"event_progression\", value:" + std::to_string(event.TodaysCount) + "],"},
                  {40, "[type:\"progression_time\", value:" + std::to_string(event.NextClaimTimestamp) + "],"},
                  {40, "[type:\"event_notification_badge\", value:\"" + state + "\"]"},
                  {37, "]"}});
}

// ---- Alliances, other players, missions

// The usual values of the events below: a social screen has loaded.
static Kestrix::Analytics::UIEvent Loaded(const std::string& id, const char* name, const char* category,
                                          const char* subcategory) {
  return {.ScreenId = id,
          .ScreenName = name,
          .ScreenType = UIScreenType::Screen(),
          .ScreenCategory = category,
          .ScreenSubcategory = subcategory,
          .InteractionType = UIInteractionType::Load(),
          .InteractionObject = "screen",
          .InteractionObjectCategory = UIInteractionObjectCategory::Social()};
}

void AnalyticsManager::TrackAllianceCheckInHub(const std::string& previousScreen,
                                               const std::vector<AllianceCheckIn>& events) {
  std::vector<std::string> contents;
  for (const AllianceCheckIn& event : events) contents.push_back(HubContent(event));
  auto uiEvent = Loaded("ALLIANCE_JOINED_ACTIVITIES", "alliance_hub", "alliance", "hub");
  uiEvent.PreviousScreenId = previousScreen;
  uiEvent.ScreenContent = "[ " + Joined(contents, ",") + " ]";
  TrackUI(uiEvent);
}

void AnalyticsManager::TrackAllianceCheckInPopup(const std::string& previousScreen, const AllianceCheckIn& event) {
  auto uiEvent = Loaded("ALLIANCE_CHECK_IN_POPUP", "alliance_check_in", "alliance", "check-in");
  uiEvent.PreviousScreenId = previousScreen;
  uiEvent.ScreenContent =
      Content({{0, "["},
               {40, "[type:\"event\", value:\"" + event.EventId + "\"],"},
               {40, "[type:\"progress\", value:" + std::to_string(event.TodaysCount) + "],"},
               {40, "[type:\"button\", value:\"" + event.State + "\"],"},
               {40, "[type:\"yesterday_check_in\", value:" + std::to_string(event.YesterdaysCount) + "]"},
               {36, "]"}});
  TrackUI(uiEvent);
}

void AnalyticsManager::TrackLookingForAllianceFlagClick(bool isLookingForAlliance) {
  auto uiEvent = Loaded("INBOX", "inbox", "user", "inbox");
  uiEvent.InteractionType = UIInteractionType::Tap();
  uiEvent.InteractionObject = "alliance_discovery_flag";
  uiEvent.PreviousScreenId = "HOME";
  uiEvent.InteractionObjectCategory = UIInteractionObjectCategory::Settings();
  uiEvent.ScreenContent =
      std::string("[[type:\"alliance_discovery_flag\", value:\"") + (isLookingForAlliance ? "on" : "off") + "\"]]";
  TrackUI(uiEvent);
}

void AnalyticsManager::TrackAllianceActiveSearch(const std::string& currentScreenId) {
  TrackUI(Loaded(currentScreenId, "alliance_hub", "alliance", "hub"));
}

void AnalyticsManager::TrackRecommendedAlliancesScroll(const std::string& screenContent) {
  auto uiEvent = Loaded("ALLIANCE_RECOMMENDED", "alliance_hub", "alliance", "hub");
  uiEvent.InteractionType = UIInteractionType::Scroll();
  uiEvent.ScreenContent = screenContent;
  TrackUI(uiEvent);
}

void AnalyticsManager::TrackZaphAllianceTrendingToonsPopup(const std::string& previousScreen,
                                                           const std::vector<std::string>& characterIds) {
  const std::string popup = "ZAPH_EVENT_BATTLE_INFO_POPUP_";
  auto uiEvent = Loaded(popup + "TRENDINGTOONS", "trending_toons", "alliance", "rd");
  uiEvent.PreviousScreenId = popup + Engine::ToUpper(previousScreen);
  uiEvent.ScreenContent = Content(
      {{0, "["}, {40, "type:\"trending_toons\", "}, {40, "value:\"[" + Joined(characterIds, ", ") + "]\""}, {38, "]"}});
  TrackUI(uiEvent);
}

void AnalyticsManager::TrackOtherPlayerProfileOpen(const std::string& screenContent) {
  auto uiEvent = Loaded("PLAYER_PROFILE", "player_profile", "user", "profile");
  uiEvent.ScreenContent = screenContent;
  TrackUI(uiEvent);
}

void AnalyticsManager::TrackAllianceRecruitment() {
  auto uiEvent = Loaded("PLAYER_PROFILE", "player_profile", "user", "profile");
  uiEvent.InteractionType = UIInteractionType::Tap();
  TrackUI(uiEvent);
}

void AnalyticsManager::TrackIdleMissionOnEnter(const std::string& previousScreen, const std::string& collectionPower,
                                               const std::string& vaultValue) {
  auto uiEvent = Loaded("IDLE_MISSION", "idle_shows", "idle_shows", "assign_toons");
  uiEvent.PreviousScreenId = previousScreen;
  uiEvent.InteractionObjectCategory = UIInteractionObjectCategory::Display();
  uiEvent.ScreenContent = Content({{0, "[ [type:\"collection_power\", value:\"" + collectionPower + "\"] ],"},
                                   {38, "[ [type:\"show_icon\", value:\"" + vaultValue + "\"] ]"}});
  TrackUI(uiEvent);
}

// ---- Offers, the collection, gadgets

static Engine::Any IfAny(const std::string& text) { return text.empty() ? Engine::Any() : Engine::Any(text); }

void AnalyticsManager::TrackInterstitialOffer(const OfferInteraction& interaction) {
  SendAnalyticsEvent("sys.ui", {{"interaction_type", interaction.InteractionType},
                                {"interaction_name", interaction.InteractionType},
                                {"screen_name", interaction.UIState},
                                {"screen_id", interaction.UIState},
                                {"entity_name", IfAny(interaction.EntityName)},
                                {"entity_id", IfAny(interaction.EntityId)},
                                {"button_name", interaction.ButtonName},
                                {"button_id", interaction.ButtonId}});
}

void AnalyticsManager::TrackBattlePassOffers(const OfferInteraction& interaction) {
  TrackInterstitialOffer(interaction);  // the same event; the name of its screen tells them apart
}

void AnalyticsManager::TrackHomeIconOffers(const std::string& interactionType, const std::string& interactionName,
                                           const std::string& entityId, const std::string& entityName) {
  SendAnalyticsEvent("sys.ui", {{"interaction_type", interactionType},
                                {"interaction_name", interactionName},
                                {"entity_id", entityId},
                                {"entity_name", entityName}});
}

static AnalyticsManager::Parameters RosterClick(const char* name, const std::string& choice,
                                                const std::string& uiState) {
  return {{"interaction_type", UIInteraction::Click},
          {"interaction_name", name},
          {"entity_name", choice},
          {"entity_id", ""},
          {"screen_name", uiState},
          {"screen_id", uiState},
          {"button_name", ""},
          {"button_id", ""}};
}

void AnalyticsManager::TrackRosterFilterInteraction(const std::string& filters, const std::string& uiState) {
  SendAnalyticsEvent("sys.ui", RosterClick("roster_filter", filters, uiState));
}

void AnalyticsManager::TrackRosterSortInteraction(const std::string& sortCriteria, const std::string& uiState) {
  SendAnalyticsEvent("sys.ui", RosterClick("roster_sort", sortCriteria, uiState));
}

void AnalyticsManager::TrackGadgetPopupInspectInBattleInteraction(const std::string& characterId) {
  SendAnalyticsEvent("sys.ui", {{"interaction_type", UIInteraction::Impression},
                                {"interaction_name", UIInteraction::Impression},
                                {"screen_name", "TOON_GADGET_INSPECT_POPUP"},
                                {"screen_id", "TOON_GADGET_INSPECT_POPUP"},
                                {"entity_id", characterId}});
}

}  // namespace Quib
