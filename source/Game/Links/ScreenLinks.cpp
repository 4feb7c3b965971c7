// Links to screens that need no preparation.

#include "engine/core/Text.h"
#include "engine/device/Device.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

using Link = DeepLinkManager;
using State = UIStateConstants;

static Engine::Any TextOrNone(const std::string& text) { return text.empty() ? Engine::Any() : Engine::Any(text); }

static DeepLinkCommand ToQuests(const DeepLinkUrl& url) {
  const std::string tab = url.Parameter("tab");
  const char* state = tab == "1" || tab == "cosmic"    ? State::EVENT_QUESTS_1
                      : tab == "2" || tab == "premium" ? State::EVENT_QUESTS_2
                                                       : State::EVENT_QUESTS;
  return Link::ToState(state, TextOrNone(Engine::ToLower(url.Parameter("quest_id"))));
}

class ExternalLinkCommand : public BaseDeepLinkCommand {
 public:
  explicit ExternalLinkCommand(std::string externalUrl) : _externalUrl(std::move(externalUrl)) {}

 protected:
  void Run() override { Link::OpenExternalLink(_externalUrl); }

 private:
  std::string _externalUrl;
};
static DeepLinkCommand ToBrowser(const DeepLinkUrl& url) {  // "fablorn://external/https://…"
  const std::string prefix = DeepLinkUrl::BaseAppUri + url.Host + "/";
  std::string address = url.RawLink;
  for (size_t place; (place = address.find(prefix)) != std::string::npos;) address.erase(place, prefix.size());
  return std::make_shared<ExternalLinkCommand>(address);
}

static const Link::Processor _links[] = {
    {"bank", [](const DeepLinkUrl&) { return Link::ToState(State::BANK_MANAGER_POPUP); }},
    {"goals", [](const DeepLinkUrl&) { return Link::ToState(State::DAILY_GOALS); }},
    {"achievements", [](const DeepLinkUrl&) { return Link::ToState(State::ACHIEVEMENTS); }},
    {"quest", &ToQuests},
    {"external", &ToBrowser},
    {"settings",  // "fablorn://settings/accounts"
     [](const DeepLinkUrl& url) {
       return Link::ToState(State::GAME_SETTINGS, TextOrNone(url.Path.empty() ? "" : url.Path.front()));
     }},
    {"uistate",
     [](const DeepLinkUrl& url) {
       return Link::ToState(url.Parameter("state"), TextOrNone(url.Parameter("context")));
     }},
};

}  // namespace Quib
