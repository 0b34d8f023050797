namespace ZevireVirevav;

/// <summary>On the root of a level, beside its music.</summary>
public sealed class LevelEnter : Component
{
    public GamePanel GamePanel = null!;

    public void Init(int levelId, Dictionary<string, Action> btnNames)
    {
        Get<SoundSource>()!.Volume = ZevireVirevavEnter.bgmVolume;
        GamePanel.Init(levelId, btnNames);
    }
}
