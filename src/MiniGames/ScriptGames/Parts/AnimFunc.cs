using Engine.Lua;

namespace Kesh.MiniGameBase;

/// <summary>For events of clips.</summary>
[BareName]
public class AnimFunc : Component
{
    public void clear()
    {
        if (Get<Animator>() is not { } animator) return;
        animator.Set("MeMeID", 0);
        animator.Set("isLead", 0);
    }
}

/// <summary>Marks a ball for the game that looks for it.</summary>
[BareName]
public class Ball : Component;
