@echo off
rem Starts the game; builds it first if something has changed. "play --developer" adds the developer tools.
setlocal
set project=Game
set program=Skelmoor
if "%~1"=="--developer" set project=Developer
if "%~1"=="--developer" set program=Skelmoor.Developer
dotnet build "%~dp0src\%project%" -c Release -v quiet -clp:NoSummary || exit /b 1
dotnet "%~dp0src\%project%\bin\Release\net10.0\%program%.dll" %*
