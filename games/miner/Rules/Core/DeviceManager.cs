namespace ZaviZaror;

public enum OperatingSystemType
{
    Windows = 1,
    MAC,
    iOS,

    /// <summary>Whatever else there is, all of them relatives.</summary>
    Android,
}

/// <summary>What the game knows of the machine, for those who help players.</summary>
public interface IDeviceManager
{
    OperatingSystemType OSType { get; }

    string OSVersion { get; }

    /// <summary>Belongs to this installation, and to nothing else.</summary>
    string DeviceID { get; }

    /// <summary>A game doesn't ask for it.</summary>
    string PhoneNumber { get; }

    string PhoneModel { get; }

    void Save();

    void Load();
}

/// <inheritdoc/>
public sealed class DeviceManager : IDeviceManager
{
    private const string deviceKey = "deviceIdKey";

    public DeviceManager() => Load();

    public OperatingSystemType OSType => OperatingSystem.IsWindows() ? OperatingSystemType.Windows
        : OperatingSystem.IsMacOS() ? OperatingSystemType.MAC : OperatingSystem.IsIOS() ? OperatingSystemType.iOS : OperatingSystemType.Android;

    public string OSVersion => World.Current.Device.SystemText;

    public string DeviceID { get; private set; } = "";

    public string PhoneNumber => "";

    public string PhoneModel => World.Current.Device.Model;

    public void Save() => SettingData.SetAndSave(deviceKey, DeviceID);

    public void Load()
    {
        DeviceID = SettingData.Get(deviceKey) ?? "";
        if (DeviceID != "") return;
        DeviceID = $"{Guid.NewGuid():N}"[..8].ToUpperInvariant();
        Save();
    }
}
