#include "cQuorvansAudioMgr.h"
#include "cPlayerDataMgr.h"
#include "cResourceMgr.h"
#include "cUtils.h"
#include "localization.h"
#include "shortcuts.h"

static bool isOn(std::string_view option) { return cGlobals::PlayerDataMgr && player().GetOptionValue(option) != 0; }

static const cJson& checked(const cJson& object) {
    EnsureObjectHasProperties(object, {"DefId", "FilePath", "Enabled", "Pregap", "Volume", "Loop"}, "cAudioDef");
    return object;
}
cAudioDef::cAudioDef(const cJson& object)
    : DefId(asInt(member(checked(object), "DefId"))), FilePath(asText(member(object, "FilePath"))), Enabled(asFlag(member(object, "Enabled"))),
      Pregap(asNumber(member(object, "Pregap"))), Volume(asNumber(member(object, "Volume"))), Loop(asFlag(member(object, "Loop"))) {}

cQuorvansAudioMgr::cDefs cQuorvansAudioMgr::Read(const cJson& list) {
    cDefs defs;
    for (const cJson& object : list) {
        const cAudioDef def(object);
        defs.insert_or_assign(def.DefId, def);
    }
    return defs;
}

cQuorvansAudioMgr::cQuorvansAudioMgr() {
    const cJson document = parseJson(decrypt(loadedFile("audioDefs")));
    mMusicDefs = Read(member(document, "Music"));
    mSoundDefs = Read(member(document, "Sounds"));
    for (int id : cQuorvansSounds::BATTLE_ALL_PHYSICAL_DAMAGE_SOUNDS)
        if (const cAudioDef* def = GetSoundDef(id); def && def->Enabled) mEnabledBattlePhysicalDamageSounds.push_back(id);
}

// ---- music

void cQuorvansAudioMgr::LoadMusic(const std::vector<int>& ids, std::function<void(bool success)> callback) {
    cResourceMgr& assets = cResourceMgr::GetInstance();
    if (assets.CleanedUp) return;
    std::vector<std::string> files;
    for (int id : ids)
        if (const cAudioDef* def = GetMusicDef(id); def && def->Enabled && !assets.getMp3Asset(cResourceMgr::GetAssetName(def->FilePath)))
            files.push_back(def->FilePath);
    if (!files.empty()) assets.LoadAssets(files, std::move(callback));
    else if (callback) callback(true);
}

void cQuorvansAudioMgr::PlayMusic(int id, std::function<void()> endedCB) {
    const cAudioDef* def = GetMusicDef(id);
    if (cResourceMgr::GetInstance().CleanedUp || !def || !def->Enabled) return;
    mCurrentMusic = def;
    mMusicEndedCB = std::move(endedCB);
    LoadMusic({id}, [this](bool success) {              // by then another track may be wanted
        if (success) StartMusic();
    });
}

void cQuorvansAudioMgr::StartMusic() {
    ui::Audio& audio = *ui::App::Current().audio;
    audio.StopMusic();
    mIsPlaying = false;
    const ui::Audio::File file = mCurrentMusic ? cResourceMgr::GetInstance().getMp3Asset(cResourceMgr::GetAssetName(mCurrentMusic->FilePath)) : nullptr;
    if (!file) return;
    mIsPlaying = true;
    audio.PlayMusic(file, mCurrentMusic->Pregap, isOn(eOptions::MUSIC) ? mCurrentMusic->Volume : 0, [this] {
        if (mCurrentMusic && mCurrentMusic->Loop) return StartMusic();
        mIsPlaying = false;
        if (const auto callback = mMusicEndedCB) callback();
        else StopMusic();
    });
}

void cQuorvansAudioMgr::StopMusic() {
    ui::App::Current().audio->StopMusic();
    mCurrentMusic = nullptr;
    mIsPlaying = false;
}

void cQuorvansAudioMgr::MusicOptionChanged(bool isOn) {
    if (mIsPlaying) ui::App::Current().audio->MusicVolume(isOn ? mCurrentMusic->Volume : 0);
}

// ---- sounds

void cQuorvansAudioMgr::PlaySound(int id) {
    cResourceMgr& assets = cResourceMgr::GetInstance();
    const cAudioDef* def = GetSoundDef(id);
    if (assets.CleanedUp || !isOn(eOptions::SOUND) || !def || !def->Enabled) return;
    const std::string name = cResourceMgr::GetAssetName(def->FilePath);
    const auto play = [name, def] {
        if (const auto file = cResourceMgr::GetInstance().getMp3Asset(name)) ui::App::Current().audio->Play(file, def->Pregap);
    };
    if (assets.getMp3Asset(name)) return play();
    if (!assets.isAssetLoading(name)) assets.LoadAssets({def->FilePath}, [play](bool) { play(); });
}

void cQuorvansAudioMgr::PlayRandomSoundFromList(const std::vector<int>& ids) {
    if (!ids.empty()) PlaySound(ids[std::size_t(RandomIntFromRange(0, int(ids.size())))]);
}
