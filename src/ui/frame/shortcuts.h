// What all screens speak with, under one short name each.
#pragma once
#include "App.h"
#include "cGlobals.h"
#include "cPopupMgr.h"

inline const cDefDataMgr& game() { return *cGlobals::GameData; }
inline cPlayerDataMgr& player() { return *cGlobals::PlayerDataMgr; }
inline cConnectionMgr& server() { return *cGlobals::ConnectionMgr; }
inline cPopupMgr& popups() { return cPopupMgr::GetInstance(); }
inline ui::Scheduler& timer() { return ui::App::Current().time; }       // of the display
