// What the first lesson leaves behind.
#pragma once

class cPlayerDataMgr;

void putAllCardsInCampaignDeck(cPlayerDataMgr& player);  // a new player's deck is complete, whatever the lessons have left of it
void finishFirstLesson(cPlayerDataMgr& player);          // for those who play without a screen. Does not save
