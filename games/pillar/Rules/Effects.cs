namespace PillarRace;

/// <summary>Something that has broken: its pieces fly off, and soon are gone.</summary>
public abstract class Wreck : PillarPart
{
    private const float Seconds = 1;

    protected void Scatter()
    {
        var i = 0;
        foreach (var piece in Transform)
        {
            piece.JumpTo(piece.Position + new Vector3(0.3f + i * 0.5f, -5, -0.8f - i % 2), 1.2f + i * 0.3f, Seconds);
            piece.SpinBy(new(200, 0, 300 + i * 90), Seconds);
            i++;
        }

        CallLater(() => Object.Destroy(), Seconds);
    }
}

/// <summary>A knife.</summary>
public sealed class DaoEff : Wreck
{
    public void OnShow(Material caizhiqiu)
    {
        foreach (var piece in Transform)
            if (piece.Object.Get<MeshRenderer>() is { } shown) shown.Material = caizhiqiu;
        Scatter();
    }
}

/// <summary>A piece that stood before a slot.</summary>
public sealed class CiEff : Wreck
{
    private static readonly Color Red = new(1, 0.2762f, 0.1839f);

    public void OnShow(bool flag)
    {
        foreach (var shown in Object.GetAllBelow<MeshRenderer>()) shown.Values.Set("_Color", flag ? Red : BanCiColor.Blue);
        Scatter();
    }
}

/// <summary>Back to where it waits, a moment after it was shown.</summary>
public sealed class HuaEffScr : PillarPart
{
    private const float Rate = 3;

    private float batime;

    protected override void OnEnable() => batime = 0;

    protected override void OnUpdate()
    {
        batime += Rate * Clock.Delta;
        if (batime > 1) Object.SetActive(false);
    }
}

public enum SoundType
{
    badao,
    charu,
    chaban,
    qiangtan,
    tanqi,
    zhaqiu,
    shengli,
    shibai,
}

public sealed class SoundManager : PillarPart
{
    /// <summary>In the order of <see cref="SoundType"/>.</summary>
    public Sound[] clipCommonList = [];

    /// <param name="trans">From where it comes, or from here. What it played before ends.</param>
    public void PlaySoundByType(SoundType type, bool loop = false, SceneObject? trans = null, float volume = 1, float pitch = 1)
    {
        var source = (trans == null ? Object : trans).GetOrAdd<SoundSource>();
        source.Sound = clipCommonList[(int)type];
        source.Loops = loop;
        source.Pitch = pitch;
        source.PlaysWhenEnabled = false;
        // Eight knives a second.
        source.Volume = type == SoundType.charu ? 0.4f * volume : volume;
        source.Play();
    }

    public void StopSound(SceneObject? trans = null)
    {
        if ((trans == null ? Object : trans).Get<SoundSource>() is { } source) source.Stop();
        else Log.Info("没有指定的组件");
    }

    protected override void OnCreate() => Game.sounds = this;
}
