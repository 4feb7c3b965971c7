#include "sdk/ads/networks/MaxAdapter.h"

#include "engine/core/Json.h"
#include "sdk/ads/networks/NetworkImpressions.h"

namespace Kestrix::Ads {

using enum AdType;

// ---- Start and consents

static std::string TextOf(const std::vector<std::string>& list) { return Engine::Json::Write(list); }

void MaxAdapter::Init() {
  NetworkListeners& listeners = Listeners();
  SetEventListeners("com.kestrix.ads.networks.max.MaxMediator", {{"Mediator", &listeners.Mediator},
                                                                 {"Interstitial", &listeners.Interstitial},
                                                                 {"Rewarded", &listeners.Rewarded},
                                                                 {"Banner", &listeners.Banner}});
  std::vector<std::string> adUnits{GetAdUnit(BANNER), GetAdUnit(REWARDED), GetAdUnit(INTERSTITIAL)};
  std::vector<std::string> tags;
  for (auto [type, name] : {std::pair(BANNER, "banner:"), {INTERSTITIAL, "interstitial:"}, {REWARDED, "rewarded:"}}) {
    if (auto tag = DemandConfig.ConfigOf(type).Tag) tags.push_back(name + *tag);
  }
  bool isPresent = Bridge.Call<bool>("initMax", EncodedUserInfo(), IsDebug, TextOf(adUnits), TextOf(tags));
  if (!isPresent) listeners.Mediator.OnInitializationFailure("");
}

// Encodes five bits per character, most significant first, in groups of eight characters.
static std::string Base32(const std::string& text) {
  static constexpr char letters[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZ234567";
  std::string encoded;
  uint32_t bits = 0, count = 0;
  for (unsigned char byte : text) {
    bits = bits << 8 | byte;
    for (count += 8; count >= 5; count -= 5) encoded += letters[bits >> (count - 5) & 31];
  }
  if (count > 0) encoded += letters[bits << (5 - count) & 31];
  encoded.resize((encoded.size() + 7) / 8 * 8, '=');
  return encoded;
}
std::string MaxAdapter::EncodedUserInfo() const { return Base32(UserInfo.ToJsonString()); }

void MaxAdapter::SetUserInfo(const Ads::UserInfo& userInfo) {
  UserInfo = userInfo;
  Bridge.Call<void>("setUserInfoMax", EncodedUserInfo());
}
void MaxAdapter::SetDataSharingConsentStatus(bool isGranted) {
  Bridge.Call<void>("setDataSharingConsentStatusMax", isGranted);
}
void MaxAdapter::SetGdprConsent(bool isGranted) {
  Bridge.Call<void>(isGranted ? "grantGdprConsentMax" : "revokeGdprConsentMax");
}
GdprConsentStatus MaxAdapter::GetGdprConsentStatus() const {
  std::string status = Bridge.Call<std::string>("getGdprConsentStatusMax");
  return Engine::EnumValue<GdprConsentStatus>(status).value_or(GdprConsentStatus::UNKNOWN);
}

// ---- Full-screen ads

bool MaxAdapter::IsAvailable(AdType type) const {
  std::string operation = "is" + NameOf(type) + "AvailableMax";
  return type == BANNER ? Bridge.Call<bool>(operation) : Bridge.Call<bool>(operation, GetAdUnit(type));
}
ImpressionData MaxAdapter::GetImpressionData(const std::string& impressionJson) const {
  return NetworkImpressions::ReadMax(impressionJson);
}

void MaxAdapter::Load(AdType type, float) {
  if (!Bridge.CallOrThrow<bool>("load" + NameOf(type) + "Max", GetAdUnit(type))) ReportMissingLibrary(type, "Max");
}

void MaxAdapter::Show(AdType type, const std::string& placementName, const std::optional<Reward>& reward) {
  if (type != REWARDED) return Bridge.CallOrThrow<void>("show" + NameOf(type) + "Max", GetAdUnit(type), placementName);
  Engine::ValueMap customData;
  if (reward) {
    customData["reward"] = Engine::ValueMap{
        {"currency", reward->Currency}, {"quantity", reward->Quantity}, {"signature", reward->Signature}};
  }
  Bridge.CallOrThrow<void>("showRewardedMax", GetAdUnit(type), placementName,
                           reward ? Engine::Json::Write(customData) : "");
}

// ---- Banners

void MaxAdapter::SetBannerLayout(int32_t x, int32_t y, int32_t width, int32_t height, int32_t, int32_t) {
  Bridge.Call<void>("setBannerLayoutMax", x, y, width, height);
}
void MaxAdapter::SetBannerPlacement(const std::string& placementName) {
  Bridge.Call<void>("setBannerPlacementMax", placementName);
}
void MaxAdapter::LoadBanner(bool showAutomatically) {
  if (!Bridge.CallOrThrow<bool>("loadBannerMax", GetAdUnit(BANNER), showAutomatically))
    ReportMissingLibrary(BANNER, "Max");
}
void MaxAdapter::ShowBanner() {
  if (!Bridge.CallOrThrow<bool>("showBannerMax")) ReportMissingLibrary(BANNER, "Max", false);
}

}  // namespace Kestrix::Ads
