#include "app/start/ShippedGame.h"

#include <filesystem>

#include "engine/core/Error.h"
#include "engine/device/Device.h"
#include "engine/files/Crypto.h"
#include "engine/net/WebRequest.h"
#include "framework/Framework.h"
#include "framework/Locator/ServiceFactory.h"
#include "sdk/Sdk.h"
#include "source/Common/Environment/EnvironmentSelectorService.h"
#include "source/Common/Environment/QuibServiceConfiguration.h"
#include "source/Features/InAppMessages/InAppMessageService.h"
#include "source/Game/Scenes/SceneConstants.h"

namespace Quib {

std::string BesideProgram(const std::string& name) {
  return std::filesystem::read_symlink("/proc/self/exe").replace_filename(name).string();
}

static void AddAll() {
  static bool isAdded = false;
  if (std::exchange(isAdded, true)) return;
  Engine::Application::AtStart(Engine::StartPhase::Registration, InAppMessageService::SetupMessagingConnection);
  Morvent::AddFramework();
  Kestrix::AddSdk();
}

static Engine::ApplicationSettings Settings(const GamePlace& place) {
  AddAll();
  return {.Assets = BesideProgram("../Assets"),
          .Data = place.Player,
          .FirstScene = SceneConstants::SCENE_BOOTSTRAP,
          .IsHeadless = place.IsHeadless};
}

static std::string ReadServer(const std::string& address) {
  if (address.empty()) return "";
  auto server = Engine::Address::Parse(address);
  const bool isWhole = server && (server->Scheme == "http" || server->Scheme == "https") && server->Path.size() < 2 &&
                       server->Query.empty();
  if (!isWhole) throw Engine::ArgumentError("Not a server address: " + address + ". Use http://host:port.");
  server->Path = "";
  return server->Text();
}

// Allows unencrypted requests for content and realtime news if the server's own address is unencrypted. Otherwise the
// game insists on encryption for them.
static void DisableEncryption(const std::string& server) {
  const std::string scheme = "http://";
  if (!server.starts_with(scheme)) return;
  const std::string place = server.substr(scheme.size()) + "/";
  Engine::WebRequest::Route("https://" + place, "http://" + place);
  Engine::WebRequest::Route("wss://" + place, "ws://" + place);
}

ShippedGame::ShippedGame(const GamePlace& place) : Server(ReadServer(place.Server)), App(Settings(place)) {
  App.Start();
  Engine::Device().ShippedFolder = BesideProgram("package");
  if (!Server.empty()) {
    const auto environments = Glidan::ServiceFactory::Instance().Resolve<EnvironmentSelectorService>();
    auto environment = *environments->GetEnvironmentByUrl(Server);
    // Otherwise two addresses that differ only in dots, colons and slashes would share their stored data, including the
    // login.
    environment.EnvironmentPrefix += Engine::Hex(Engine::Digest("sha256", Server));
    QuibServiceConfiguration::SetNewConfiguration(environment);
  }
  DisableEncryption(QuibServiceConfiguration::Instance().APIEndpoint);
}

}  // namespace Quib
