#pragma once

namespace Quib::Samples {

class SampleServer;

// More cheats: actions of other players, and events on the phone.
//   restart                  restarts the game
//   heal                     ends all simulated errors, such as refusals
//   say 2 Hear, hear!        shows a message on that layer; also "ask 2 Will you?"
//   news south_back.svg      shows a message of the publisher with that picture
//   thank wood 20            shows this as a reward, but doesn't give it: use "give" for that
//   gifts gold 100 gems 5    shows gifts, but doesn't give them
//   show PRIZE_MATERIAL      opens a UI state at once; a link would go home first
//   phone PlayGames.IsAuthenticated false   sets what the phone answers from now on
//   phone offline            or "phone online"
//   alliance kick            removes the player from the alliance
//   alliance member resident_Tove   opens that member's page
//   phone key [              presses a key of the phone's keyboard; this one opens the developers' menu
//   accounts ann             lets the server report that the player's external accounts belong to that other player
//   become newcomer          from the next start on, the player has never played; "become veteran": has finished the
//                            tutorial; "become abroad": lives outside the EU
//   war begin                starts a war between the player's alliance and the Foxes; "war full": fills all places but
//                            one, so that the next alliance that enlists starts the war; "war next": starts its next
//                            phase; "war move": lets others attack
//   boss crew_reef 900 crew_points   gives the player a victory there, with that score and achievement
//   calendars open           or "calendars close"
//   steal                    lets another player steal a crate from the player's bank
//   festival crates          shows what the crates of today's festival contain
//   stars_for_crates 5       adds stars for the star crates
//   crate_points 60          adds points of the player for the alliance's crate
//   bag 4                    sets how many gadgets the player has room for
void HandleHappenings(SampleServer& server);

}  // namespace Quib::Samples
