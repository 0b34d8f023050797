namespace DiviveZeri.Doderezorar;

/// <summary>The level, the swipes that are left, and what the player is told.</summary>
public sealed class UIRoot : Component
{
    /// <summary>From so many on the number beats.</summary>
    public const int Few = 2;

    public Text m_LevelIndex = null!;
    public Text m_MoveCount = null!;

    // Each with a text below it.
    public SceneObject m_NormalMessage = null!;
    public SceneObject m_GuideMessage = null!;

    public FingerPath m_Finger = null!;

    private int shown = -1;

    public int LevelIndex
    {
        get => int.Parse(m_LevelIndex.Content);
        set => m_LevelIndex.Content = $"{value}";
    }

    public int MoveCount
    {
        get => int.Parse(m_MoveCount.Content);
        set
        {
            if (value == shown) return;
            m_MoveCount.Content = $"{shown = value}";
            m_MoveCount.Transform.KillTweens();
            m_MoveCount.Transform.LocalScale = Vector3.One;
            if (value <= Few) m_MoveCount.Transform.ScaleTo(1.35f, 0.3f).PingPong();
        }
    }

    public bool NormalMessage
    {
        get => m_NormalMessage.IsActive;
        set => m_NormalMessage.SetActive(value);
    }

    public bool GuideMessage
    {
        get => m_GuideMessage.IsActive;
        set => m_GuideMessage.SetActive(value);
    }

    public FingerPath Finger => m_Finger;

    /// <summary>What a level says in place of the usual hint.</summary>
    public void SetHint(string text) => m_NormalMessage.GetBelow<Text>(true)!.Content = text;

    protected override void OnStart()
    {
        var words = DoderezorarEnter.Instance;
        SetHint(words.prompt2);
        m_GuideMessage.GetBelow<Text>(true)!.Content = words.prompt3;
        Transform.Find("MoveCount/Label")!.Get<Text>()!.Content = words.prompt1;
    }
}
