// Commands of a script that change the game itself, instead of touching the screen as a player does. drive/main.cpp lists all others.
//
//     open ShopPanel               goes to this panel as the link of a task does; SigninPanel opens as the calendar
//     give RareEgg 3               gives the player so many of this item
//     count                        remembers how much the player has of each item
//     more / less Coin             fails unless the player has more, or less, of this item than at `count`; without a name, of any item
//     later 24                     lets so many hours pass at once
//     unlock                       opens every level and feature, and counts all introductions as seen
//     level MainLine_3_12          starts this level; the introduction of the character's skill counts as seen
//     mode endless                 from now on battles play generated layers: "endless", or "generated" for the chapters
//     publisher login Refused      makes the publisher's services behave so: "login", "advert" or "country"; values: src/app/publisher/Publisher.h
//
// In the running battle:
//
//     win                          ends it with a victory
//     round 19                     goes on from this round
//     group 4                      clears the field of an endless run; the next shot brings this group of waves
//     pass TVFlash { "tvFlashParameters": { "tvFlash": 0.5 } }    applies this pass of the battle's camera alone, with these parameters
//     effect weather/loop 3        shows this template of templates/effects over the battle for so many seconds
//     bricks                       clears the field and puts one brick of each kind on it
//     buff 224 0                   gives the player this buff, at this level
//     upwards                      from now on each turn shoots straight up by itself; the script still picks the buffs
#pragma once

#include <sstream>
#include <string>

/// Runs a command. `words` is the script's whole line, read up to the command's name. Prints a message and returns false if there is no such command
/// or it can't run now.
[[nodiscard]] bool ChangeGame(const std::string& command, std::istringstream& words);
