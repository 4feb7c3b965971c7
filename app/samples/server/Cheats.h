#pragma once

namespace Quib::Samples {

class SampleServer;

// From now on the game of this process takes cheats, until it ends:
//   give gold 500            the player has it at the server and sees it; also "give account_xp 90 crate_wood 1"
//   level 12
//   refuse /crate/open 21    the next call of that path, by number or name; a third word: so many calls
//   time 1728036000          the server's clock and the device's, in Unix seconds: what there is depends on the day
//   hours 24                 the server's clock goes forward; also minutes
//   longer 7                 all events end so many days later
//   sleep 9                  so many hours pass while the game is in the background
//   raise 12 3 2 0 chief     characters have that level, quality, evolution and promotion; missing ones join the player
//   promote chief 3
//   boosts GROUP CATEGORY 2  the player has these and no others
//   letter welcome 60        a letter that the player has had comes again, for so many minutes
//   day 4 EVENT              so many days of that login calendar are claimed
//   stars                    all stages of the campaigns are won
//   tower exhaust            all the player's characters are out; or "revive"; "open" and "close" are for all stages
//   house Store              the town moves until that house is in its middle
//   link fablorn://store     as one in a letter; fablorn://uistate?state=QUIT_GAME
// What other players do stands in Happenings.h. A feature adds its own with CustomCommandRegistry::RegisterCommand.
void TakeCheats(SampleServer& server);

}  // namespace Quib::Samples
