namespace DiviveZeri.Doderezorar;

/// <summary>The sounds of the game by number. It keeps those who have played for the next time, and never lets too many speak at once.</summary>
[Stored]
public sealed class AudioFactory
{
    private const int MaxAudioAtFrame = 5;

    /// <summary>One for each number.</summary>
    public SoundSource[] prefabs = [];

    /// <summary>Seconds that must lie between two starts of the same sound.</summary>
    public float[] audioTime = [];

    private Stack<SoundSource>[] pools = [];
    private List<SoundSource>[]? playingAudios;
    private float[]? timers;
    private Transform root = null!;
    private int lastUpdateFrame = -1;

    /// <param name="root">Where its sounds come from.</param>
    public void Init(Transform root) => (this.root, pools) = (root, [.. prefabs.Select(_ => new Stack<SoundSource>())]);

    /// <returns>How long it is heard; 0 when it may not speak now.</returns>
    public float Play(int id)
    {
        if (id < 0) return 0;
        var waited = Timers();
        if (id < waited.Length)
        {
            if (waited[id] < audioTime[id]) return 0;
            waited[id] = 0;
        }

        playingAudios ??= [.. prefabs.Select(_ => new List<SoundSource>())];
        var playing = playingAudios[id];
        if (lastUpdateFrame != root.Object.World!.Clock.Frame)
        {
            lastUpdateFrame = root.Object.World!.Clock.Frame;
            for (var i = playing.Count - 1; i >= 0; i--)
            {
                if (playing[i] != null && playing[i].IsPlaying) continue;
                if (playing[i] != null) Release(id, playing[i]);
                playing[i] = playing[^1];
                playing.RemoveAt(playing.Count - 1);
            }
        }

        if (playing.Count >= MaxAudioAtFrame) return 0;
        var source = Get(id);
        playing.Add(source);
        source.Play();
        return source.Sound!.Seconds;
    }

    public SoundSource Get(int id)
    {
        var source = pools[id].Count > 0 ? pools[id].Pop() : root.Object.World!.Instantiate(prefabs[id], root);
        source.Object.SetActive(true);
        return source;
    }

    public void Release(int id, SoundSource source)
    {
        source.Stop();
        source.Object.SetActive(false);
        pools[id].Push(source);
    }

    public void UpdateTimer(float deltaTime)
    {
        var waited = Timers();
        for (var i = 0; i < waited.Length; i++) waited[i] = MathF.Min(waited[i] + deltaTime, audioTime[i]);
    }

    /// <summary>After it every sound may start at once.</summary>
    public void StopAll()
    {
        for (var id = 0; playingAudios is not null && id < playingAudios.Length; id++)
        {
            foreach (var source in playingAudios[id])
                if (source != null) Release(id, source);
            playingAudios[id].Clear();
        }

        timers = null;
    }

    private float[] Timers() => timers is not null && timers.Length == audioTime.Length ? timers : timers = [.. audioTime];
}
