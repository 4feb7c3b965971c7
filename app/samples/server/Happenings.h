#pragma once

namespace Quib::Samples {

class SampleServer;

// More cheats: what others do, and what befalls the phone.
//   restart                  the game begins anew
//   heal                     nothing is refused any more
//   say 2 Hear, hear!        a message on that layer; also "ask 2 Will you?"
//   news south_back.svg      the publisher tells something, over that picture
//   thank wood 20            he is shown what he gets; he has it only by "give"
//   gifts gold 100 gems 5    they are shown, not given
//   show PRIZE_MATERIAL      a UI state over those that are there; a link goes home first
//   phone PlayGames.IsAuthenticated false   what the phone answers from now on
//   phone offline            and "phone online"
//   alliance without_him     they have thrown him out
//   alliance member resident_Tove   he looks at that member
//   phone key [              a key of its keyboard: that one opens the developers' menu
//   accounts ann             his accounts elsewhere belong to that other player, by the server's word
//   become newcomer          he has never played, at the next start; "become veteran": he has done the tutorial;
//                            "become abroad": he lives outside of the EU
//   war begin                his alliance is in a war against the Foxes; "war full": the next one to enlist begins it;
//                            "war next": its next phase; "war move": others attack
//   boss kraken_reef 900 kraken_points   he has won there, with that score and achievement
//   calendars open           and "calendars close"
//   steal                    somebody takes a crate from his bank
//   festival crates          what the crates of today's festival bring
//   stars_for_crates 5
//   crate_points 60          what he has done for his alliance's crate
//   bag 4                    so many gadgets have room
void TakeHappenings(SampleServer& server);

}  // namespace Quib::Samples
