namespace DorivUdud;

/// <summary>A level that carries it is heard, whatever was set before.</summary>
public sealed class AudioTest : Component
{
    protected override void OnEnable() => DorivUdudEnter.bgmVolume = 1;
}
