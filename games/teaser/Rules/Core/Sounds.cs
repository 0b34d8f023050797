/*
 * Plays sound effects under running numbers and one looping piece of music on a source of its own.
 * Play2DEffect binds a number to a free source and a loaded clip; Stop2DEffect is where both are
 * released, whether the caller asks for it or CheckIsOver finds the sound ended. That check runs
 * in each update and before each new effect. Delayed effects stand in waiting until PlayLater
 * starts them, which keeps the check from taking them for ended.
 */
using System.Collections;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Utils;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Manager;

/// <summary>Plays short sounds by numbers, and one piece of music.</summary>
public sealed class SoundManager : BaseManager<SoundManager>
{
    /// <summary>
    /// An entry means the source is taken, even while it is still silent.
    /// </summary>
    private readonly Dictionary<int, SoundSource> _playingAudioSourceDic = [];
    /// <summary>
    /// One loaded clip for each number, so that every load is matched by one unload.
    /// </summary>
    private readonly Dictionary<int, Sound> _clipCacheDic = [];
    private readonly List<SoundSource> _allAudioSourceList = [];

    /// <summary>Those that will sound in a moment.</summary>
    private readonly HashSet<int> waiting = [];

    private SoundSource? _backgroundAudioSource;
    private Sound? _curBackgroundClip;
    private string _curBackgroundResName = "";
    private int _automaticId;

    /// <summary>For all that have sounded so far.</summary>
    public bool Is2dEffectMute
    {
        get;
        set
        {
            field = value;
            foreach (var source in _allAudioSourceList) source.IsMuted = value;
        }
    }

    public bool IsBackgroundMute
    {
        get;
        set
        {
            field = value;
            if (_backgroundAudioSource != null) _backgroundAudioSource.IsMuted = value;
        }
    }

    public int Play2DEffect(string resName) => Play2DEffect(resName, false, 0, 1);

    public int Play2DEffect(string resName, float delay) => Play2DEffect(resName, false, delay, 1);

    public int Play2DEffect(string resName, bool isLoop, float delay, float volume, string ext = ".wav")
    {
        CheckIsOver();
        var id = _automaticId++;
        // Silence alone does not make a source free: one that waits for its delay is silent, too,
        // but has a number.
        var source = _allAudioSourceList.Find(known => !known.IsPlaying && !_playingAudioSourceDic.ContainsValue(known));
        if (source == null) _allAudioSourceList.Add(source = Make());
        _playingAudioSourceDic[id] = source;
        // Without a clip the number stays valid but silent, and the next check releases it.
        if (ResourceLoad.LoadAudioClip(resName, ext) is not { } sound) return id;
        _clipCacheDic[id] = sound;
        source.Sound = sound;
        source.Loops = isLoop;
        source.Volume = volume;
        if (delay <= 0) source.Play();
        else
        {
            waiting.Add(id);
            StartRoutine(PlayLater(id, source, delay));
        }

        return id;
    }

    /// <summary>
    /// False during the delay and for numbers already released.
    /// </summary>
    public bool Is2DEffectPlaying(int id) => GetAudioSource(id) is { IsPlaying: true };

    public SoundSource? GetAudioSource(int id) => _playingAudioSourceDic.GetValueOrDefault(id);

    public void Stop2DEffect(int id)
    {
        // Unknown or finished numbers do nothing, so stopping twice does no harm.
        if (!_playingAudioSourceDic.Remove(id, out var source)) return;
        source.Stop();
        // Calls off a delayed start, whose routine goes on running but then finds its number gone.
        waiting.Remove(id);
        if (_clipCacheDic.Remove(id, out var sound)) ResourceLoad.UnloadResource(sound);
    }

    public void StopAll2DEffect() => StopAll(_ => true);

    public void PlayBackground(string resName, float volume = 0.1f)
    {
        if (_backgroundAudioSource == null) _backgroundAudioSource = Make();
        // The same piece plays on without a break, and the new volume is not applied.
        if (_backgroundAudioSource.IsPlaying && resName == _curBackgroundResName) return;
        StopBackground();
        _curBackgroundResName = resName;
        _curBackgroundClip = ResourceLoad.LoadAudioClip(resName);
        if (_curBackgroundClip == null) return;
        _backgroundAudioSource.Sound = _curBackgroundClip;
        _backgroundAudioSource.Loops = true;
        _backgroundAudioSource.Volume = volume;
        _backgroundAudioSource.Play();
    }

    public void StopBackground()
    {
        if (_backgroundAudioSource is { IsPlaying: true } music)
        {
            music.Stop();
            _curBackgroundResName = "";
        }

        // Done even when the music is no longer playing, so its clip does not stay loaded.
        if (_curBackgroundClip != null) ResourceLoad.UnloadResource(_curBackgroundClip);
        _curBackgroundClip = null;
    }

    protected override void OnUpdate() => CheckIsOver();

    private IEnumerator PlayLater(int id, SoundSource source, float delay)
    {
        yield return Wait.Seconds(delay);
        // Asks by number, because the source may serve another sound by now.
        if (waiting.Remove(id)) source.Play();
    }

    private SoundSource Make()
    {
        var source = Object.Add<SoundSource>();
        source.PlaysWhenEnabled = false;
        return source;
    }

    private void CheckIsOver() => StopAll(id => !waiting.Contains(id) && !_playingAudioSourceDic[id].IsPlaying);

    private void StopAll(Predicate<int> which)
    {
        if (_playingAudioSourceDic.Count == 0) return;
        var ids = ListPoolStatic<int>.Get();
        // Copied first, since Stop2DEffect removes entries from the dictionary being read.
        ids.AddRange(_playingAudioSourceDic.Keys.Where(id => which(id)));
        ids.ForEach(Stop2DEffect);
        ListPoolStatic<int>.Recycle(ids);
    }
}
