#pragma once

namespace Quib::Samples {

class SampleServer;

// Lets the game of this process accept cheats until it ends:
//   give gold 500            adds items at the server and in the game; also "give account_xp 90 crate_wood 1"
//   level 12
//   refuse /crate/open 21    refuses the next call of that path, with an error's number or name; a third word says how
//                            many calls
//   time 1728036000          sets the server's clock and the device's, in Unix seconds: some content depends on the day
//   hours 24                 advances the server's clock; also "minutes"
//   longer 7                 extends all events by so many days
//   sleep 9                  simulates so many hours with the game in the background
//   raise 12 3 2 0 chief     sets the level, quality, evolution and promotion of characters, and adds missing ones
//   promote chief 3
//   boosts GROUP CATEGORY 2  gives the player these boosts and removes all others
//   letter welcome 60        sends a letter again that the player has already had, valid for so many minutes
//   day 4 EVENT              marks so many days of that login calendar as claimed
//   stars                    wins all stages of the campaigns
//   tower exhaust            exhausts all the player's characters; or "revive"; "open" and "close" are for all stages
//   house Store              moves the town until that house is in the middle
//   link fablorn://store     follows a link, as in a letter; fablorn://uistate?state=QUIT_GAME
// Happenings.h has those for other players' actions. A feature adds its own with
// CustomCommandRegistry::RegisterCommand.
void HandleCheats(SampleServer& server);

}  // namespace Quib::Samples
