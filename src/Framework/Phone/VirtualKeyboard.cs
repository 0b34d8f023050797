namespace VirtualKeyboardArea;

public enum KeyboardError
{
    Unknown,
    OK,
    NoEngineView,
    NoDialog,
    NoDecor,
}

public struct KeyboardInfo
{
    public int screenHeight;

    /// <summary>What the keyboard covers.</summary>
    public int graphicHeight;

    /// <summary>Of the line above the keyboard in which one types.</summary>
    public int decorHeight;

    public int visibleDisplayHeight;
    public KeyboardError error;
}

public static class VirtualKeyboard
{
    /// <param name="includeInput">Adds the line in which one types.</param>
    /// <param name="inputDlgFiledName">Where the phone keeps that line.</param>
    /// <param name="screenResolutionFactor">How many units of the screen count as one.</param>
    public static int GetHeight(ref KeyboardInfo keyboardInfo, bool includeInput = true, string inputDlgFiledName = "b",
        float screenResolutionFactor = 1)
    {
        keyboardInfo = new() { error = KeyboardError.OK };
        var device = World.Current.Device;
        if (device.Phone.Call("getWindowVisibleDisplayFrame") is not int visible)
        {
            keyboardInfo.error = KeyboardError.NoEngineView;
            return 0;
        }

        keyboardInfo.visibleDisplayHeight = visible;
        keyboardInfo.screenHeight = (int)(device.ScreenSize.Y / screenResolutionFactor);
        keyboardInfo.graphicHeight = keyboardInfo.screenHeight - visible;
        if (!includeInput) return keyboardInfo.graphicHeight;
        if (device.Phone.Call("getDecorView", inputDlgFiledName) is int line) keyboardInfo.decorHeight = line;
        else keyboardInfo.error = KeyboardError.NoDecor;
        return keyboardInfo.graphicHeight + keyboardInfo.decorHeight;
    }
}
