using System.Collections;

namespace Brisk;

/// <summary>Short words for what levels often do. Each game derives its own.</summary>
public abstract class GameFunctions
{
    /// <summary>To be started on whatever must still live when the time is over.</summary>
    public static IEnumerator WaitSecondToDo(Action action, float delaySeconds)
    {
        yield return Wait.Seconds(delaySeconds);
        action();
    }

    public static bool IsPointerOverUiElement() => World.Current.Pointers.IsOverInterface(World.Current.Input.Position);

    /// <summary>By the name of a member, or its number.</summary>
    public static T StringToEnum<T>(string str) where T : struct, Enum => Enum.Parse<T>(str);
}
