using Engine.Lua;

namespace Kesh.MiniGameBase;

/// <summary>Shows that a game was won, or that it was lost.</summary>
[BareName]
public class Panel : Component
{
    public SceneObject? Vic;
    public SceneObject? Fal;

    public void Victory() => Show(Vic, Fal);

    public void Failed() => Show(Fal, Vic);

    private static void Show(SceneObject? shown, SceneObject? hidden)
    {
        if (shown != null) shown.SetActive(true);
        if (hidden != null) hidden.SetActive(false);
    }
}
