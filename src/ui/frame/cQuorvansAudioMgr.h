#pragma once
#include "Audio.h"
#include "cQuorvansSounds.h"
#include "json.h"
#include <map>
#include <vector>

struct cAudioDef {
    explicit cAudioDef(const cJson& object);
    int DefId;
    std::string FilePath;
    bool Enabled;
    double Pregap;                                      // seconds that are left out, also when it starts again
    double Volume;                                      // of music
    bool Loop;                                          // of music
};

// Plays music and sounds. Their files are fetched when they are first needed, and the player's options mute them.
class cQuorvansAudioMgr {
public:
    cQuorvansAudioMgr();
    const cAudioDef* GetMusicDef(int id) const { return Find(mMusicDefs, id); }         // none for an unknown id
    const cAudioDef* GetSoundDef(int id) const { return Find(mSoundDefs, id); }

    void LoadMusic(const std::vector<int>& ids, std::function<void(bool success)> callback = nullptr);
    void PlayMusic(int id, std::function<void()> endedCB = nullptr);            // in place of what plays; a loop has no end
    bool IsPlayingMusic() const { return mIsPlaying; }
    void StopMusic();
    void MusicOptionChanged(bool isOn);

    void PlaySound(int id);
    void PlayRandomSoundFromList(const std::vector<int>& ids);
    const std::vector<int>& EnabledBattlePhysicalDamageSounds() const { return mEnabledBattlePhysicalDamageSounds; }

private:
    using cDefs = std::map<int, cAudioDef>;
    static cDefs Read(const cJson& list);
    static const cAudioDef* Find(const cDefs& defs, int id) {
        const auto def = defs.find(id);
        return def == defs.end() ? nullptr : &def->second;
    }
    void StartMusic();

    cDefs mMusicDefs, mSoundDefs;
    std::vector<int> mEnabledBattlePhysicalDamageSounds;
    const cAudioDef* mCurrentMusic = nullptr;
    std::function<void()> mMusicEndedCB;
    bool mIsPlaying = false;
};
