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

// What a server can leave out of its answers to the game, or add to them:
//   field TQuest.Id            wherever the field occurs in its answers
//   entry TCrate crate_wood    of the catalogue
//   bundle /bundles/VERSION/…  can't be fetched
//   more TQuest                all fields that the record leaves out, wherever it occurs
//   odd TQuestProgress.State   a number that has no name yet, as a later server may say
// and what OddContent.h tells.
// The server itself keeps all of it.
struct Holes {
  static void Make(Samples::SampleServer& server, const std::vector<std::string>& holes);
  static void Fill(Samples::SampleServer& server);  // from now on nothing is left out

  // Visits all texts that the record holds: TQuest.Id and its text.
  static void ForEachText(Client::TBase& record,
                          const std::function<void(const std::string& name, std::string& text)>& visit);
  // Lets `change` take records out of a list and put others in.
  using Records = std::vector<std::unique_ptr<Client::TBase>>;
  static void ChangeList(const Client::ContainerKind& kind, char* list, const std::function<void(Records&)>& change);

  // Notes all that could be left out of the answers or added from now on, until Heard returns it.
  static void Listen(Samples::SampleServer& server);
  static std::set<std::string> Heard(Samples::SampleServer& server);
};

}  // namespace Quib
