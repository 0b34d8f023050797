/*
 * Gives each event of the run its own method, which hands one sound to the Play inherited from
 * EffectPlayer. Callers reach it through SoundManager.Instance, as Player does on death and the
 * props do when they are taken, so an instance has to exist before the run starts.
 */
namespace ZaziZideZad;

/// <summary>The sounds of the strip-and-dress runner.</summary>
public sealed class SoundManager : EffectPlayer<SoundManager>
{
    /// <summary>
    /// Nothing here assigns these fields, so they have to be filled from outside before their
    /// methods are called.
    /// </summary>
    public Sound? game_lose;
    public Sound? game_win;
    public Sound? player_dead;
    public Sound? trigger_spring;
    public Sound? buff_common;
    public Sound? buff_chumaogao;
    public Sound? buff_clean_man;
    public Sound? buff_locker_room;
    public Sound? debuff_cao;
    public Sound? debuff_dirty_man;
    public Sound? debuff_locker_room;
    public Sound? debuff_zhanmaotang;

    public void PlayLose() => Play(game_lose);
    public void PlayWin() => Play(game_win);
    public void Play_Dead() => Play(player_dead);
    public void PlayTrigger_spring() => Play(trigger_spring);
    public void PlayBuff_common() => Play(buff_common);
    public void PlayBuff_chumaogao() => Play(buff_chumaogao);
    public void PlayBuff_clean_man() => Play(buff_clean_man);
    public void PlayBuff_locker_room() => Play(buff_locker_room);
    public void PlayDebuff_cao() => Play(debuff_cao);
    public void PlayDebuff_dirty_man() => Play(debuff_dirty_man);
    public void PlayDebuff_locker_room() => Play(debuff_locker_room);
    public void PlayDebuff_zhanmaotang() => Play(debuff_zhanmaotang);
}
