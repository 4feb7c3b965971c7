#pragma once

#include <functional>
#include <set>
#include <string>
#include <vector>

#include "app/samples/server/SampleServer.h"

namespace Quib::Client {
struct ContainerKind;
}

namespace Quib {

// Data that a server can leave out of its responses to the game, or add to them:
//   field TQuest.Id            removes the field wherever it occurs in the responses
//   entry TCrate crate_wood    removes an entry of the catalogue
//   bundle /bundles/VERSION/…  makes a download fail
//   more TQuest                adds all missing fields to the record, wherever it occurs
//   odd TQuestProgress.State   replaces an enumerator by an unknown number, as a later server may send
// The other kinds are in OddContent.h. The server's own data doesn't change.
struct Holes {
  static void Make(Samples::SampleServer& server, const std::vector<std::string>& holes);
  static void Fill(Samples::SampleServer& server);  // from now on nothing is left out

  // Calls `visit` for each text in the record, with the name of its field, such as TQuest.Id.
  static void ForEachText(Client::TBase& record,
                          const std::function<void(const std::string& name, std::string& text)>& visit);
  // Lets `change` remove records from a list and add others.
  using Records = std::vector<std::unique_ptr<Client::TBase>>;
  static void ChangeList(const Client::ContainerKind& kind, char* list, const std::function<void(Records&)>& change);

  // Records everything that could be left out of the responses or added, from now on until Received returns it.
  static void Listen(Samples::SampleServer& server);
  static std::set<std::string> Received(Samples::SampleServer& server);
};

}  // namespace Quib
