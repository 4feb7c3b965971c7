#pragma once

#include <cstdint>
#include <string>

namespace Kestrix {
enum class IDFAPermissionStatus : int32_t;
}

// The values that the collector accepts. They have their own namespace, since `Engine` and `Platform` are among them.
namespace Kestrix::Analytics::Vocabulary {

struct Platform {
  std::string Value;
  static Platform Android() { return {"android"}; }
  static Platform iOS() { return {"ios"}; }
  static Platform WebGL() { return {"web"}; }
  static Platform Windows() { return {"windows"}; }
  static Platform Mac() { return {"mac"}; }
  static Platform Linux() { return {"linux"}; }
  static Platform Facebook() { return {"facebook"}; }
  static Platform Xbox() { return {"xbox"}; }
  static Platform PlayStation() { return {"playstation"}; }
  static Platform Switch() { return {"switch"}; }
};

struct BuildTarget {
  std::string Value;
  static BuildTarget Android() { return {"android"}; }
  static BuildTarget iOS() { return {"ios"}; }
  static BuildTarget WebGL() { return {"webgl"}; }
  static BuildTarget Web() { return {"web"}; }
  static BuildTarget Mac() { return {"mac"}; }
  static BuildTarget Windows() { return {"windows"}; }
  static BuildTarget Linux() { return {"linux"}; }
  static BuildTarget Xbox() { return {"xbox"}; }
  static BuildTarget PlayStation() { return {"playstation"}; }
  static BuildTarget Switch() { return {"switch"}; }
};

struct DistributionChannel {
  std::string Value;
  static DistributionChannel Google() { return {"google"}; }
  static DistributionChannel Apple() { return {"apple"}; }
  static DistributionChannel Amazon() { return {"amazonmarketplace"}; }
  static DistributionChannel Facebook() { return {"facebook"}; }
  static DistributionChannel Web() { return {"webportal"}; }
  static DistributionChannel Desktop() { return {"desktoplauncher"}; }
  static DistributionChannel Xbox() { return {"xboxgamesstore"}; }
  static DistributionChannel PlayStation() { return {"playstationstore"}; }
  static DistributionChannel Nintendo() { return {"nintendoeshop"}; }
};

struct Engine {
  std::string Value;
  static Engine GameEngine() { return {"engine"}; }
};

struct ConnectionType {
  std::string Value;
  static ConnectionType GameCircle() { return {"GameCircle"}; }
  static ConnectionType GooglePlus() { return {"GooglePlus"}; }
  static ConnectionType GameCenter() { return {"GameCenter"}; }
  static ConnectionType GooglePlayGame() { return {"GooglePlayGame"}; }
  static ConnectionType SIWA() { return {"SIWA"}; }
  static ConnectionType Google() { return {"Google"}; }
  static ConnectionType GoogleNew() { return {"GoogleNew"}; }
  static ConnectionType Email() { return {"Email"}; }
  static ConnectionType Facebook() { return {"Facebook"}; }
  static ConnectionType Amazon() { return {"Amazon"}; }
};

struct UIScreenType {
  std::string Value;
  static UIScreenType Screen() { return {"screen"}; }
  static UIScreenType Popup() { return {"pop-up"}; }
};

struct UIInteractionType {
  std::string Value;
  static UIInteractionType Load() { return {"load"}; }
  static UIInteractionType Tap() { return {"tap"}; }
  static UIInteractionType Scroll() { return {"scroll"}; }
  static UIInteractionType Play() { return {"play"}; }
  static UIInteractionType Swap() { return {"swap"}; }
  static UIInteractionType Zoom() { return {"zoom"}; }
  static UIInteractionType Impression() { return {"impression"}; }
};

struct UIInteractionObjectCategory {
  std::string Value;
  static UIInteractionObjectCategory Display() { return {"display"}; }
  static UIInteractionObjectCategory Rating() { return {"rating"}; }
  static UIInteractionObjectCategory Payment() { return {"payment"}; }
  static UIInteractionObjectCategory Purchase() { return {"purchase"}; }
  static UIInteractionObjectCategory Settings() { return {"settings"}; }
  static UIInteractionObjectCategory Gift() { return {"gift"}; }
  static UIInteractionObjectCategory Social() { return {"social"}; }
  static UIInteractionObjectCategory Close() { return {"close"}; }
  static UIInteractionObjectCategory Redirect() { return {"redirect"}; }
};

struct LoggingLevel {
  std::string Value;
  static LoggingLevel Critical() { return {"critical"}; }
  static LoggingLevel Error() { return {"error"}; }
  static LoggingLevel Warning() { return {"warning"}; }
  static LoggingLevel Info() { return {"info"}; }
  static LoggingLevel Debug() { return {"debug"}; }
};

struct LoggingSource {
  std::string Value;
  static LoggingSource Client() { return {"client"}; }
  static LoggingSource ThirdParty() { return {"third_party"}; }
};

struct TransmissionFlow {
  std::string Value;
  static TransmissionFlow ServerClient() { return {"server-client"}; }
  static TransmissionFlow ClientServer() { return {"client-server"}; }
};

struct TransmissionMessageType {
  std::string Value;
  static TransmissionMessageType INFO() { return {"INFO"}; }
  static TransmissionMessageType DEBUG() { return {"DEBUG"}; }
  static TransmissionMessageType ERROR() { return {"ERROR"}; }
};

struct Product {
  std::string Value;
  static Product Ads() { return {"Ads"}; }
  static Product Messaging() { return {"Messaging"}; }
};

struct AdvertisingType {
  std::string Value;
  static AdvertisingType AAID() { return {"AAID"}; }
  static AdvertisingType IDFA() { return {"IDFA"}; }
};

struct AuthorisationStatus {
  std::string Value;
  static AuthorisationStatus NotAssigned() { return {"not_assigned"}; }
  static AuthorisationStatus NotDetermined() { return {"not_determined"}; }
  static AuthorisationStatus Restricted() { return {"restricted"}; }
  static AuthorisationStatus Denied() { return {"denied"}; }
  static AuthorisationStatus Authorized() { return {"authorized"}; }
  static AuthorisationStatus GetAuthorisationStatus(IDFAPermissionStatus status);
};

}  // namespace Kestrix::Analytics::Vocabulary
